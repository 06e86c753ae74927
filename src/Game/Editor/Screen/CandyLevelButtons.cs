/*
 * Builds the editor's top bar, whose controls act on the open level or lead to other panels. Some
 * call the LevelEditorManager directly, others open a panel on the game's Ui or start a test play.
 * The number, the dot for unsaved changes and the faded undo button are read from the manager
 * through functions, so the bar keeps no copy of that state.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The bar at the top, with the actions for the whole level.</summary>
public sealed class CandyLevelButtons : Row
{
    private const string Face = "ButtonBar";

    /// <summary>
    /// Public because the screen passes this field on to the ShortcutManager.
    /// </summary>
    public BenchField LevelNo { get; }

    /// <summary>
    /// An event, because the ShortcutManager that shows the keys needs LevelNo and so can only be
    /// created after this bar. The screen connects the two.
    /// </summary>
    public event Action? ShortcutsRequested;

    private readonly LevelEditorManager editor;

    private Bench Bench => editor.Bench;

    private KindNames Names => editor.Names;

    /// <summary>
    /// The order of the nodes in Put is their order in the bar, from left to right. Two buttons
    /// open the library in the same way, and only the check passes checksAll.
    /// </summary>
    public CandyLevelButtons(LevelEditorManager editor) : base(Gap.Tiny)
    {
        this.editor = editor;
        var ui = editor.App.Ui;
        Ground = Bench.Art("TopBar");
        Height = 76;
        Padding = new(10, 0, 10, 6);
        Pivot = TopLeft;
        IsStill = true;
        LevelNo = Bench.Number(Names.Text("LevelNumber"), () => editor.Address.Number, editor.LoadLevelNow, 1, LevelAddress.MaxNumber,
            width: 92, waitsWhileTyping: true);
        // A new number loads a level at once, so it has to wait for Enter. Otherwise typing 45
        // could load level 4 on the way.
        LevelNo.NeedsEnter = true;
        var save = Button("Save", "Save", () => editor.SaveLevel());
        // The anchor (1, 0) ties the dot to the save button's top right corner, and Place shifts
        // it from there.
        var unsavedDot = new Row(Gap.None)
        {
            Size = new(16),
            Corner = 8,
            Fill = Colour.Of("#ff77b0"),
            Floats = true,
            Anchor = new(1, 0),
            Place = new(-4, 4)
        };
        save.Inside.Add(Bench.When(() => !editor.Edited.IsSaved, unsavedDot));
        var previoseLevel = Bench.Tool("Previous", Names.Text("PreviousLevel"), () => editor.LoadNeighbour(-1), face: Face);
        var nextLevelButton = Bench.Tool("Next", Names.Text("NextLevel"), () => editor.LoadNeighbour(1), face: Face);
        var startTest = Bench.Button(Names.Text("TestPlay"), "Play", TestLevelNow, "ButtonGreen");

        // EditorShapeChhoseOperations is the library, where the designer opens a level or takes over its shape.
        Put(
            new Sprite(Bench.Art("Emblem")) { Size = new(58) }, new Spacer(2, 0),
            Button("Levels", "Library", () => ui.Open(new EditorShapeChhoseOperations(editor))), new Spacer(2, 0),
            previoseLevel,
            Bench.Say(Names.Text("Level"), Bench.Small), LevelNo,
            nextLevelButton, new Spacer(2, 0),
            Button("New", "New", () => ui.Open(new CandyNewLevelPanel(editor))), save,
            Bench.Follow(Button("Undo", "Undo", editor.OnFetchAndApplyLastUndoState),
                undo => undo.Inside.Opacity = editor.Edited.CanUndo ? 1 : 0.5f), new Spacer(),
            Button("Shape", "Shape", () => ui.Open(new EditorShapeChhoseOperations(editor))),
            Button("Shuffle", "Shuffle", OnlySwapLevelInsideSquares),
            new Spacer(), new LevelEditorProfileSelectionView(editor),
            Bench.Tool("Keys", Names.Text("Keys"), () => ShortcutsRequested?.Invoke(), face: Face), new Spacer(),
            Bench.Tool(
                "Check", Names.Text("CheckAll"), () => ui.Open(new EditorShapeChhoseOperations(editor, checksAll: true)), face: Face),
            Bench.Button(Names.Text("Robots"), "Robot", OpenLevelTestSettingsPanel, "ButtonBlue"),
            startTest);
    }

    private void OpenLevelTestSettingsPanel() => editor.App.Ui.Open(new CandyLevelTestSettingsPanel(editor));

    private void TestLevelNow() => TestPlay.StartMatch3(editor);

    private void OnlySwapLevelInsideSquares()
    {
        // The count is for the log only and doesn't limit the shuffle.
        editor.App.Game.Log.Info($"Eligible squares count: {editor.Level.BaseSquares.Count()}");
        // Goes through Edit, as the change must be made by the manager and not on the board behind
        // its back.
        editor.Edit(board => board.RandomlySwapDataBySquareType(editor.App.Game.DiceFor("Shuffles")));
    }

    /// <summary>
    /// The key is looked up in Names for the caption, so a new button needs a text under its key as
    /// well as an icon.
    /// </summary>
    private BenchButton Button(string key, string icon, Action press) => Bench.Button(Names.Text(key), icon, press, Face);
}
