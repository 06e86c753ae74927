/*
 * Gives the editor's scenes a sample level and the helpers to open the editor and work it as a
 * user would. A scene calls OpenLevel first, which creates the manager and its screen. Press and
 * Enter then find controls by name, while Hover and Tap reach squares of the board by their
 * coordinates.
 */
using System.Text;
using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.DevTools.Driving;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Input;

namespace Dornapel.Game.Editor;

/// <summary>The base of the editor's scenes. It reads the game's levels, and keeps saved files in memory only.</summary>
public abstract class EditorSceneBase : AppScene
{
    protected const string SampleLevel = """
        {
          // Jelly in the middle, and cups that have to get round it.
          "moves": 24,
          "numberOfDrop": { "dropItemTypes": [1, 2, 3, 6, 4], "dropPosibility": [100, 100, 80, 60, 60] },
          "goals": { "SimpleBox": 10, "BlueCup": 4, "IceLayer": 10 },
          "disabledBoosterTypes": ["PowerGlove"],
          "legend": {
            "h": "HoneyBee2", "j": "PinkJelly1", "f": "PinkFruit PinkJelly1", "i": "IceLayer2", "2": "SimpleBox2", "3": "SimpleBox3",
            "4": "SimpleBox4", "m": "WaterMelon3", "x": "exitPoint", "X": "GreenColor CrossRope2", "*": "MultiColorBooster disableShuffle"
          },
          "spawners": { "s": { "patternItems": [{ "dropItemType": "BlueCup" }, {}, {}] } },
          "board": [" ..csc.. ", ".........", "h..jjj..h", ".r.jfj.y.", ".r.jjj.y.", ".........", "2.B.*.B.2", "32.XbX..3", "43mx xm34"],
          "over": [[".........", ".........", ".........", ".........", ".........", "iii...iii", ".ii...ii.", ".........", "........."]]
        }
        """;

    /// <summary>
    /// Null until OpenLevel has run, so the three properties below throw if they are read before
    /// it.
    /// </summary>
    protected LevelEditorUIManager Screen { get; private set; } = null!;

    protected LevelEditorManager Manager => Screen.Manager;

    protected MyEditorInputController Tools => Manager.Tools;

    protected CandyLevelData Level => Manager.Level;

    /// <param name="text">The content of a level file, used in place of the game's own.</param>
    protected void OpenLevel(int number, string? text = null, Action<MyEditorInputController>? prepare = null)
    {
        var levels = new MemoryFileStore(new DiskFileStore(Assets.PathOf("levels")));
        // The text takes the file name of the level's number, so it is loaded in the same way as
        // the game's own levels.
        if (text is not null) levels.Write($"{number}.json", Encoding.UTF8.GetBytes(text));
        var files = new LevelFiles(
            levels, own: new MemoryFileStore(), named: new MemoryFileStore(), profiles: new(Game.Preferences, Game.Log));
        var editor = new LevelEditorManager(App, files, new(number));
        editor.Tools.SetCurrentTool(EditorSection.Obstacles, Match3ToolData.NewObstacleType(ObstacleItemType.SimpleBox1));
        // Runs after the default tool is set, so that it can replace the tool, and before the
        // screen is created, so that the screen starts from its choices.
        prepare?.Invoke(editor.Tools);
        Screen = Ground.Add(new LevelEditorUIManager(editor));
    }

    /// <summary>Presses the frontmost control with this name.</summary>
    protected void Press(string words)
    {
        // A panel ignores presses in its first moment.
        AdvanceTime(0.6);
        // First throws if no control has the name, which stops the scene at the press that failed.
        Click(new StageReader(Stage, Input).Offers().First(offer => offer.IsCalled(words)).Control);
    }

    /// <summary>
    /// The press puts the typing into the field, and the Enter key confirms it for fields that wait
    /// for that.
    /// </summary>
    protected void Enter(string field, string text)
    {
        Press(field);
        Type(text);
        Type(Key.Enter);
    }

    /// <summary>
    /// Columns count from the left and rows from the bottom, both from 0, so (0, 8) is the top left
    /// square of SampleLevel.
    /// </summary>
    protected void Hover(int x, int y) =>
        Input.Take(new Pointer(PointerPhase.Move, Screen.Board.SurfaceOf(x, y), Button: PointerButton.None));

    /// <summary>
    /// The place is asked for again before the release, so both ends of the tap are on the same
    /// square.
    /// </summary>
    protected void Tap(int x, int y)
    {
        Point(PointerPhase.Down, Screen.Board.SurfaceOf(x, y));
        Point(PointerPhase.Up, Screen.Board.SurfaceOf(x, y));
    }
}
