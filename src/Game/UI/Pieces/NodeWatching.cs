using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Keeps nodes up to date for as long as they live.</summary>
public static partial class NodeWatching
{
    extension(Ui ui)
    {
        /// <summary>Gives neighbouring captions the same font size: if one has to shrink, all do.</summary>
        /// <param name="captions">Each needs a <see cref="Label.Room"/> of its own.</param>
        public void ShareFontSize(Node holder, IReadOnlyList<Label> captions, float size)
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
