/*
 * Pairs a text colour with an outline colour and applies both to a label.
 */
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>The colours of a name and its outline.</summary>
public sealed record TextPresetUI(Colour textColor, Colour Rim = default)
{
    public static readonly TextPresetUI defaultTextPreset = new(Ink.Cocoa);

    public static readonly TextPresetUI passPurchasedHighlightTextPreset = new(Colour.Of("#ffe978"), Ink.Cocoa);

    public void ApplyTextPreset(Label text)
    {
        text.Colour = textColor;
        text.Outline = Rim;
        // The width is worked out once from the current font size, 4.4 for size 40, so apply the
        // look again after resizing.
        text.OutlineWidth = Rim.Alpha > 0 ? text.FontSize * 0.11f : 0;
    }
}
