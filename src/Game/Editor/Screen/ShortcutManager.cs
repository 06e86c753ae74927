/*
 * Turns key presses into editor actions and lists them for the help view. The constructor builds
 * one table of shortcuts; Take searches it for an action to run, and ShowKeys passes the same
 * table to the view, so a new entry both works and is listed. Entries without a Run are there only
 * to be read. Escape, Alt with a digit and the number pad get their actions from Take itself,
 * before the table is searched.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Editor;

/// <summary>The editor's keyboard shortcuts. Fields and open panels get the keys first.</summary>
public sealed class ShortcutManager : Control
{
    /// <summary>The key for each <see cref="EditorActionMod"/>, in the same order.</summary>
    private const string ToolKeys = "VBRXEWH";

    private readonly LevelEditorManager editor;
    private readonly BenchField numberField;
    /// <summary>
    /// Searched from the start, and the first match wins, so an entry placed earlier hides a later
    /// one with the same keys.
    /// </summary>
    private readonly List<LevelEditorShortcutInformationData> levelEditorShortcutInformationDatas;

    /// <param name="numberField">The field for the level's number.</param>
    public ShortcutManager(LevelEditorManager editor, BenchField numberField)
    {
        this.editor = editor;
        this.numberField = numberField;
        var names = editor.Names;
        var tools = editor.Tools;

        // The first argument is the list in the overview: 0 palettes, 1 tools, 2 level and view, 3 play and mouse.
        levelEditorShortcutInformationDatas =
        [
            .. Enum.GetValues<EditorSection>().Select(section =>
                new LevelEditorShortcutInformationData(
                    0, [KeyOf(section)], names.Of(section), Icon: $"{section}", () => tools.Section = section)),
            .. Enum.GetValues<EditorActionMod>().Select(tool =>
                new LevelEditorShortcutInformationData(
                    1, [KeyOf(tool)], names.Of(tool), Icon: $"{tool}", () => tools.CurrentActionMode = tool)),
            new(1, ["Alt", "0-9"], names.Text("Keys/Figure")),
            new(2, ["Ctrl", "S"], names.Text("Save"), "Save", OnButtonClick_Save),
            // Both keys undo. The editor has no redo.
            new(2, ["Ctrl", "Z"], names.Text("Undo"), "Undo", editor.OnFetchAndApplyLastUndoState),
            new(2, ["Shift", "Z"], names.Text("Undo"), "Undo", editor.OnFetchAndApplyLastUndoState),
            new(2, ["PageUp"], names.Text("PreviousLevel"), "Previous", () => editor.LoadNeighbour(-1)),
            new(2, ["PageDown"], names.Text("NextLevel"), "Next", () => editor.LoadNeighbour(1)),
            new(2, ["Ctrl", "O"], names.Text("Keys/Folder"), "Folder", editor.PingProfileAssetSavePath),
            new(2, ["Space"], names.Text("Keys/Hide"), "Eye", () => tools.HidesPanels = !tools.HidesPanels),
            new(2, ["Tab"], names.Text("Keys/NextField")),
            new(2, ["I"], names.Text("Keys/TheseKeys"), "Keys", ShowKeys),
            new(3, ["Ctrl", "Enter"], names.Text("TestPlay"), "Play", OnButtonClick_Run),
            new(3, ["Shift", "Enter"], names.Text("Keys/Robot"), "Robot", OnButtonClick_RunAuto),
            new(3, ["Enter"], names.Text("Keys/Number"), Run: () => editor.App.Ui.Input.Focus = numberField),
            new(3, ["Pad", "0-9"], names.Text("Keys/Number")),
            new(3, ["Backspace"], names.Text("Keys/Backspace"),
                Run: () => Write(numberField.Text[..Math.Max(0, numberField.Text.Length - 1)])),
            new(3, ["MouseLeft"], names.Text("Keys/Use")),
            new(3, ["MouseLeft", "×2"], names.Text("Keys/Twice")),
            new(3, ["MouseRight"], names.Text("Remove")),
            new(3, ["MouseWheel"], names.Text("Zoom")),
            new(3, ["MouseWheel", "Drag"], names.Of(EditorActionMod.Pan)),
        ];
    }

    /// <summary>
    /// Wraps the tenth section round to 0: Squares (0) gives "1", Areas (8) gives "9" and Lesson
    /// (9) gives "0". An eleventh section would get "1" again and lose it to Squares in the table.
    /// </summary>
    public static string KeyOf(EditorSection section) => $"{((int)section + 1) % 10}";

    /// <summary>
    /// Picks the letter by the tool's position, so Choose (0) is V and Pan (6) is H. A tool added
    /// to the enum needs a letter at the same index; without one the index runs past the string and
    /// the constructor throws.
    /// </summary>
    public static string KeyOf(EditorActionMod tool) => $"{ToolKeys[(int)tool]}";

    /// <summary>The digit of the key, or null for any other key.</summary>
    public static int? GetPressedNumber(KeyPress key) => key.Key is >= Key.Digit0 and <= Key.Digit9 ? key.Key - Key.Digit0 : null;

    public void ShowKeys() => editor.App.Ui.Open(new LevelEditorShortcutsView(editor, levelEditorShortcutInformationDatas));

    protected override bool Take(KeyPress key)
    {
        // The special cases must come before the table, as their entries there have no Run. Figure
        // 0 is still a match, because the pattern tests for null and not for zero. Escape works
        // with any modifiers, the pad digits only with none.
        Action? run = key switch
        {
            { Key: Key.Escape } => editor.Tools.OffAllModes,
            { Modifiers: KeyModifiers.Alt } when GetPressedNumber(key) is { } figure => () => editor.Tools.SetFigure(figure),
            { Key: >= Key.Pad0 and <= Key.Pad9, Modifiers: KeyModifiers.None } => () => Write($"{numberField.Text}{key.Key - Key.Pad0}"),
            _ => levelEditorShortcutInformationDatas.Find(shortcut => shortcut.Matches(key))?.Run,
        };
        // Also reached when the matching entry has no Run; the key is then reported as not taken.
        if (run is null) return false;

        // Undo and stepping through levels go on while the key is held; everything else runs once
        // per press. A held Ctrl+S saves once, but its repeats still return true, so they count as
        // taken.
        var canRepeat = key.Key is Key.Z or Key.PageUp or Key.PageDown;
        if (!key.IsRepeat || canRepeat) editor.Bench.Do(run);
        return true;
    }

    /// <summary>Puts text into the field for the level's number, so that typing goes on there.</summary>
    private void Write(string text)
    {
        // The text replaces the whole content, so callers build it from the old one: with "12" in
        // the field, Pad 3 writes "123" and Backspace writes "1". On an empty field Backspace
        // writes "" again, since its end index stops at 0.
        editor.App.Ui.Input.Focus = numberField;
        numberField.Text = text;
    }

    private void OnButtonClick_Save() => editor.SaveLevel();

    private void OnButtonClick_Run() => TestPlay.StartMatch3(editor);

    private void OnButtonClick_RunAuto() => TestPlay.StartMatch3(editor, isEditorTestWithAgent: true);
}
