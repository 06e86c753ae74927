/*
 * Builds the label of a tooltip from a set of style values that are fixed once it exists.
 */
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>The style of the text in a tooltip.</summary>
public sealed record Vexo_InfoMessageTheme
{
    public Colour TextColor { get; init; } = Colour.White;

    public int TextSize { get; init; } = 40;

    public bool IsUseOutline { get; init; } = true;

    public Colour OutlineColor { get; init; } = Colour.Of("#0c2a71");

    internal Label Write(Lettering lettering, Words words)
    {
        // OutlineColor is read only when IsUseOutline is true; a plain Label is built without it.
        var label = IsUseOutline ? new Heading(lettering, words, TextSize, OutlineColor) : new Label(lettering, words, TextSize);
        label.Colour = TextColor;
        return label;
    }
}
