/*
 * Builds one tab per mode and reports presses through the given action; the highlight changes only
 * when SetButton is called.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>The switch between the baker's episodes and the pet's.</summary>
public sealed class TasksPopup : Row
{
    /// <summary>
    /// Only the two modes added by the constructor have a tab; another value throws.
    /// </summary>
    public Button this[CharType mode] => tabs[mode].Tile;

    private readonly Ui ui;
    private readonly Dictionary<CharType, (Tile Tile, Label Label)> tabs = [];

    public TasksPopup(Ui ui, Action<CharType> open) : base(Gap.Medium)
    {
        this.ui = ui;
        foreach (var (mode, name) in new[] { (CharType.Character, "Baker"), (CharType.Pet, "Pet") })
        {
            var label = ui.Text(ui.Texts[$"Episodes/{name}"], TypeSize.Large);
            var inside = new Row(Gap.Medium, ui.Picture($"story/Mode{name}", 96), label) { Padding = new(0, 0, 0, Gap.Tiny) };
            var tile = Add(new Tile(ui.Art["story/ModeTabOff"], inside) { Size = new(438, 132) });
            // A press doesn't mark the tab itself, so whoever handles it has to call SetButton.
            // Until the first call, both tabs look switched off.
            tile.Pressed += () => open(mode);
            tabs[mode] = (tile, label);
        }
    }

    /// <summary>Marks a mode as the chosen one.</summary>
    public void SetButton(CharType chosen)
    {
        // Repaints both tabs, so the previously chosen one is switched off without being
        // remembered.
        foreach (var (mode, (tile, label)) in tabs)
        {
            tile.Face = ui.Art[mode == chosen ? "story/ModeTabOn" : "story/ModeTabOff"];
            label.Colour = mode == chosen ? Ink.Cocoa : Colour.Of("#9fe8dc");
        }
    }
}
