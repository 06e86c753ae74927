using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Small eyes on a node, for as long as it lives.</summary>
public static class NodeWatching
{
    extension(Ui ui)
    {
        /// <summary>The image is there only while the grid has something in it.</summary>
        public void GridViewOffImage(Node image, Node grid) => ui.Follow(image, () => image.IsVisible = grid.Children.Count > 0);

        /// <summary>For finding out who hides a node: logs each time that it is shown or hidden.</summary>
        public void ObjectDetectHelper(Node node)
        {
            var isShown = false;
            ui.Follow(node, () => Report(node.IsVisible));
            node.Life.AtEnd(() => Report(false));

            void Report(bool isVisible)
            {
                if (isVisible != isShown) ui.Game.Log.Info($"{(isVisible ? "ENABLED" : "DISABLED")} : {node.Name}");
                isShown = isVisible;
            }
        }
    }
}
