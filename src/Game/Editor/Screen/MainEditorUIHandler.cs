/*
 * Lays out the rail and the open palette once, from the height the constructor is given. A press
 * on a rail button only writes editor.Tools.Section. The buttons' look and the palette are both
 * worked out from that property, so a section set elsewhere, such as by a key in ShortcutManager,
 * counts here too.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The left side: a rail with a button for each palette, and the open palette.</summary>
public sealed class MainEditorUIHandler : Panel
{
    private const float RailWidth = 116;

    private readonly LevelEditorManager editor;

    private Bench Bench => editor.Bench;

    private MyEditorInputController Tools => editor.Tools;

    public MainEditorUIHandler(LevelEditorManager editor, float height) : base(editor.Bench.Art("Panel"))
    {
        this.editor = editor;
        Size = new(496, height);
        IsStill = true;
        var mainMenuObject = new Column(0, Enum.GetValues<EditorSection>().Select(MenuButton))
        {
            Size = new(RailWidth, height - 4),
            Fill = Colour.Of("#00000038"),
            Corner = 16,
        };
        Add(Bench.At(2, 2, mainMenuObject));
        // The section is both the key and the input of make, so a palette and its key agree. The
        // panel starts at 116 + 16 = 132 and is 352 wide, which leaves 12 of the 496 at the right.
        var panelObject = Bench.Scrolling(352, height - 24, key: () => Tools.Section, make: () => Palette.Of(editor, Tools.Section));
        Add(Bench.At(RailWidth + 16, 12, panelObject));
    }

    private void TurnOnMenuPanel(EditorSection section) => Tools.Section = section;

    private Node MenuButton(EditorSection section)
    {
        var name = Bench.Say(editor.Names.Of(section), Bench.Small);
        // The icon is looked up by the enum member's name, so renaming a section also changes the
        // picture it asks for.
        var inside = new Column(2, Bench.Icon($"{section}", 48), name) { Size = new(RailWidth - 10, 93) };
        var shortcut = Bench.Say(ShortcutManager.KeyOf(section), Bench.Small, BenchInk.Quiet.Fade(0.7f));
        inside.Add(Bench.At(8, 5, shortcut)).Floats = true;
        var button = Bench.Pressing(new(Bench, look: null, inside), () => TurnOnMenuPanel(section));
        return Bench.Follow(button, _ =>
        {
            var isChosen = Tools.Section == section;
            button.Look = isChosen ? "RailChosen" : null;
            name.Colour = isChosen ? BenchInk.Text : BenchInk.Quiet;
        });
    }
}
