/*
 * Draws a row of coloured boxes whose widths follow the drop weights of the level. Bench.Gliding
 * moves the values in weights towards those in dropPosibility, and Paint shares out the width by
 * them.
 */
using Dornapel.Game.Board;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>A bar that shows how often each kind of sweet falls onto the board. When the kinds change, create a new bar.</summary>
internal sealed class ShareBar : Node
{
    private static readonly string[] Inks = ["#3fa9f5", "#5fc83c", "#ffd23f", "#a85cf0", "#ff9f3f", "#f2414f"];

    private readonly List<DropItemType> types;
    private readonly float[] weights;

    public ShareBar(LevelEditorManager editor)
    {
        FillsWidth = true;
        Height = 12;
        types = editor.Level.numberOfDrop.dropItemTypes;
        weights = new float[types.Count];
        foreach (var place in Enumerable.Range(0, types.Count))
            editor.Bench.Gliding(this, () => editor.Level.numberOfDrop.dropPosibility[place], weight => Set(ref weights[place], weight));
    }

    /// <summary>
    /// Type value 1 takes the first ink and 6 the last; any other value gets the spare colour.
    /// </summary>
    public static Colour InkOf(DropItemType type) => Colour.Of(Inks.ElementAtOrDefault((int)type - 1) ?? "#c9a9bb");

    protected override void Paint(Painter painter)
    {
        var left = 0f;
        foreach (var (type, weight) in types.Zip(weights))
        {
            if (weight <= 0) continue;
            // At a width of 200, weights 1 and 3 take 50 and 150, drawn 2 narrower to leave a gap.
            // Weights of 0 were skipped above, so a bar without any weight never divides by zero.
            var width = Width * weight / weights.Sum();
            painter.DrawBox(InkOf(type), new(left, 0), new(Math.Max(1, width - 2), Height), 4);
            left += width;
        }
    }
}
