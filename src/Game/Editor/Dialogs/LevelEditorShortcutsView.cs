/*
 * Draws a keyboard whose keys are coloured by the shortcuts they trigger, above one list of
 * shortcuts for each group. A shortcut's group number is an index into Groups, which supplies the
 * list's title and both colours. The layout strings are split into keys by KeyOf, and NameOf gives
 * keys the same labels on the keyboard and in the lists. Closing is handled in two places: Take
 * for the keyboard and a pointer handler for the mouse.
 */
using System.Globalization;
using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Editor;

/// <summary>
/// Shows all shortcuts of the editor, on a keyboard and in lists. Any key closes the panel, and so does any mouse button but the left one.
/// </summary>
public sealed class LevelEditorShortcutsView : BenchDialog
{
    private const float KeySize = 74;
    private const float KeyGap = 6;

    /// <summary>
    /// The rows of keys; "_" is a key without a label. A colon separates a key's name from its width, which is 1 by default.
    /// </summary>
    private static readonly string[] Keyboard =
    [
        "_ 1 2 3 4 5 6 7 8 9 0 _ _ Backspace:2 PageUp:2", "Tab:1.5 Q W E R T Y U I O P _ _ _:1.5 PageDown:2",
        "_:1.75 A S D F G H J K L _ _ Enter:2.25", "Shift:2.25 Z X C V B N M _ _ _ Shift:2.75",
        "Ctrl:1.5 _:1.25 Alt:1.25 Space:7 Alt:1.25 _:1.25 Ctrl:1.5",
    ];

    /// <summary>
    /// The position is the group number used by the shortcuts, so reordering these entries would
    /// give shortcuts the wrong title and colour. Face completes the name of a key's art, such as
    /// "KeyPink".
    /// </summary>
    private static readonly (string Title, string Face, string Ink)[] Groups =
    [
        ("Keys/Panels", "Pink", "#ff77b0"), ("Keys/Tools", "Gold", "#ffd23f"), ("Keys/LevelAndView", "Blue", "#62c4ff"),
        ("Keys/PlayAndMouse", "Green", "#8be04a"),
    ];

    private readonly KindNames names;

    public LevelEditorShortcutsView(LevelEditorManager editor, IReadOnlyList<LevelEditorShortcutInformationData> shortcuts)
        : base(editor.Bench, icon: "Keys", editor.Names.Text("Keys"), width: 1520, editor.Names.Text("AnyKeyCloses"))
    {
        // Has to be set before the rows and lists are built, since NameOf reads it.
        names = editor.Names;
        var keys = new Column(KeyGap, Keyboard.Select(RowOfKeys))
        {
            Align = Align.Left,
            Ground = Bench.Art("Well"),
            Padding = new(40, 14),
            FillsWidth = true,
        };
        var lists = Bench.Line(Groups.Select((group, place) => ListOf(place, shortcuts.Where(shortcut => shortcut.Group == place))));
        lists.Spacing = 14;
        Content.Put(keys, lists);
        Ui.Input.Pointed += CloseOnRightOrMiddleButton;
        // The input outlasts this dialog, so the handler is removed when the dialog's life ends.
        Life.AtEnd(() => Ui.Input.Pointed -= CloseOnRightOrMiddleButton);

        Row RowOfKeys(string keyNames) => new(KeyGap, keyNames.Split(' ').Select(key => KeyOf(key, shortcuts)));
    }

    /// <summary>
    /// Repeats are ignored, or a key still held down from opening the panel could close it at once.
    /// They still count as taken, like every other key.
    /// </summary>
    protected override bool Take(KeyPress key)
    {
        if (!key.IsRepeat) Close();
        return true;
    }

    private void CloseOnRightOrMiddleButton(Pointer pointer)
    {
        // Reacts to the press only, so releasing a button that was already down doesn't close the
        // panel.
        if (pointer is { Phase: PointerPhase.Down, Button: not PointerButton.Left }) Close();
    }

    /// <summary>
    /// Longer names that begin with a letter are looked up, so "Tab" becomes the text for
    /// "Key/Tab". Single characters such as "7" or "Q" label themselves.
    /// </summary>
    private Words NameOf(string key) => key.Length > 1 && char.IsLetter(key[0]) ? names.Text($"Key/{key}") : key;

    private Node KeyOf(string key, IReadOnlyList<LevelEditorShortcutInformationData> shortcuts)
    {
        var parts = key.Split(':');
        var name = parts[0];
        // Matches the last key of a shortcut, so Ctrl and S together colour the S key. If several
        // shortcuts end in the same key, the first one decides. Each shortcut needs at least one
        // key.
        var shortcut = shortcuts.FirstOrDefault(shortcut => shortcut.shortCutValue[^1] == name);
        // Modifier keys are tested first and get their own face whether or not a shortcut ends in
        // them.
        var face = name is "Shift" or "Ctrl" or "Alt" ? "Held"
            : shortcut is null ? "Plain"
            : Groups[shortcut.Group].Face;
        // The widths use a decimal point, so they are parsed independently of the user's culture.
        // A width of 2 gives 2 × 80 − 6 = 154, exactly two keys of 74 and their gap. Each row adds
        // up to 15, or 17 with a page key, which keeps the right edges aligned.
        var width = parts is [_, var written] ? float.Parse(written, CultureInfo.InvariantCulture) : 1;
        // A wide key also covers the gaps between the keys that it replaces.
        var cap = new Panel(Bench.Art($"Key{face}")) { Size = new(width * (KeySize + KeyGap) - KeyGap, KeySize - 8) };
        cap.Add(Bench.At(9, 5, Bench.Say(name == "_" ? "" : NameOf(name), Bench.Small,
            face == "Plain" ? BenchInk.Quiet.Fade(0.6f) : null)));
        if (shortcut?.Icon is { } icon) cap.Add(Bench.Icon(icon, 36)).Place = cap.Size - new Vector2(26, 28);
        return cap;
    }

    private Node ListOf(int group, IEnumerable<LevelEditorShortcutInformationData> shortcuts)
    {
        // The keys of the first group are single digits.
        var isNarrow = group == 0;
        var title = Bench.Line(new Row(0) { Size = new(20), Corner = 6, Fill = Colour.Of(Groups[group].Ink) },
            Bench.Say(names.Text(Groups[group].Title)));
        var list = Bench.Stack([title, .. shortcuts.Select(LevelEditorShortcutInformationView)]);
        list.Ground = Bench.Art("Card");
        list.Padding = 16;
        list.Spacing = 5;
        list.Height = 416;
        list.FillsWidth = !isNarrow;
        // Only the narrow list has a fixed width; the others share the line through FillsWidth.
        list.Width = isNarrow ? 230 : 0;
        return list;

        Row LevelEditorShortcutInformationView(LevelEditorShortcutInformationData shortcut)
        {
            // The fixed width of the key column makes the descriptions in a list start at the same
            // place.
            var shortCutValueText = new Row(4, shortcut.shortCutValue.Select(Cap)) { Width = isNarrow ? 44 : 140, Align = Align.Left };
            var shortCutInformationText = Bench.Say(shortcut.shortCutInformation, Bench.Small);
            return Bench.Line(shortCutValueText, shortCutInformationText);
        }

        // Names that start with "Mouse" are icon names as well, so they are drawn as icons instead
        // of key caps.
        Node Cap(string key) => key.StartsWith("Mouse", StringComparison.Ordinal)
            ? Bench.Icon(key)
            : new Row(0, Bench.Say(NameOf(key), Bench.Small, Ink.Cocoa))
            {
                Ground = Bench.Art("Key"),
                Padding = new(9, 0, 9, 3),
                Height = 30
            };
    }
}
