/*
 * Builds a padded row that holds a plate with the label, and a floating picture that overlaps the
 * plate's left end. The plate grows with its text, which stays on one line.
 */
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A short text on a small plate, with a picture over its left end.</summary>
public class Chip : Row
{
    private const float PlateHeight = 68;
    private const float IconSize = 88;

    public Words Words { get => Label.Words; set => Label.Words = value; }

    public Label Label { get; }

    public Sprite Icon { get; }

    /// <param name="width">The minimum width. Chips below each other look better with the same width.</param>
    public Chip(Ui ui, string icon, Words words, ChipLook look = ChipLook.Light, float width = 190) : base(Gap.None)
    {
        // Above and below, (88 - 68) / 2 = 10 makes the chip as high as its picture.
        Padding = new(IconSize * 0.3f, (IconSize - PlateHeight) / 2, 0, (IconSize - PlateHeight) / 2);
        Label = look == ChipLook.Dark ? ui.Heading(words, TypeSize.Small, Theme.Purple) : ui.Text(words, TypeSize.Small + 2);
        Label.Wraps = false;
        // Padding.Left is the chip's own 26.4, so a width of 190 gives a plate of at least 163.6.
        // The plate's left padding of 66 then starts the text at 92.4, just past the picture's 88.
        Add(new Row(Gap.None, Label)
        {
            Ground = look switch { ChipLook.Light => ui.Art["ui/Counter"], ChipLook.Dark => ui.Art["ui/TimerChip"], _ => null },
            Fill = look == ChipLook.Sunken ? Colour.Of("#fbe6c8") : Colour.None,
            Border = look == ChipLook.Sunken ? Colour.Of("#e6bd86") : Colour.None,
            Corner = PlateHeight,
            Height = PlateHeight,
            MinSize = new(width - Padding.Left, 0),
            Padding = new(IconSize * 0.75f, 0, Gap.Medium, 2),
        });
        Icon = Add(ui.Picture(icon, IconSize));
        Icon.Floats = true;
        Icon.Anchor = new(0, 0.5f);
        Icon.X = IconSize / 2;
    }
}
