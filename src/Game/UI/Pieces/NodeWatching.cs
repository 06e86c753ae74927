using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Small eyes on a node, for as long as it lives.</summary>
public static partial class NodeWatching
{
    extension(Ui ui)
    {
        /// <summary>Captions side by side have letters of one size: where one of them has to shrink, all do.</summary>
        /// <param name="captions">Each has a <see cref="Label.Room"/> of its own.</param>
        public void KeepInStep(Node holder, IReadOnlyList<Label> captions, float size)
        {
            var known = "";
            ui.Follow(holder, () =>
            {
                var words = string.Join('\n', captions.Select(caption => caption.Text));
                if (words == known) return;
                known = words;
                foreach (var caption in captions) caption.FontSize = size;
                var smallest = captions.Select(caption => caption.Fit.FontSize).DefaultIfEmpty(size).Min();
                foreach (var caption in captions) caption.FontSize = smallest;
            });
        }
    }
}
