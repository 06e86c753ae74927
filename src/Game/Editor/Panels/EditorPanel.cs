using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>The base of panels that show the edited level and change it.</summary>
public abstract class EditorPanel : Column
{
    protected LevelEditorManager Manager { get; }

    protected Bench Bench => Manager.Bench;

    protected KindNames Names => Manager.Names;

    protected MyEditorInputController Tools => Manager.Tools;

    protected CandyLevelData Level => Manager.Level;

    /// <summary>The clock for motions that begin before their node is on the stage.</summary>
    protected Clock RealTime => Manager.App.Game.Clocks.Real;

    protected EditorPanel(LevelEditorManager editor, float spacing = 10) : base(spacing)
    {
        Manager = editor;
        Align = Align.Left;
        Gravity = Gravity.Top;
        FillsWidth = true;
    }

    protected Words Text(string key, params (string Name, object Value)[] values) => Names.Text(key, values);

    protected Words Text(string key, int number) => Names.Text(key, number);

    /// <summary>Returns false when the change is refused.</summary>
    protected bool Change(Action<CandyLevelData> change) => Manager.Edit(board => change(board.Level));

    /// <summary>A row for each item of a list in the level. The rows are rebuilt only when the items change.</summary>
    protected Column Rows<T>(Func<IEnumerable<T>> items, Func<T, int, Node> row)
    {
        var rows = Bench.Live(() => string.Join('|', items()), () => items().Select(row).ToList());
        rows.Spacing = 6;
        return rows;
    }

    /// <summary>A button that lets the designer pick a square with the next click on the board.</summary>
    /// <param name="take">Returns false for an unsuitable square; the designer can then click another.</param>
    protected Node PickButton(Words what, Func<Square, bool> take, string icon = "Pick")
    {
        var name = Text("Pick", ("what", what)).ToString();
        var button = Bench.Tool(icon, name, () =>
        {
            Tools.Pick = Tools.Pick?.Name == name ? null : (name, take);
            if (Tools.Pick is not null) Bench.ShowToast(Text("ClickSquare", ("what", what)));
        }, () => Tools.Pick?.Name == name);

        // The button pulses while the editor waits for the click. Follow checks this at every refresh.
        NodeMotion? pulse = null;
        Bench.Follow(button, _ =>
        {
            var isPicking = Tools.Pick?.Name == name;
            var isPulsing = pulse is not null;
            if (isPicking == isPulsing) return;
            pulse?.Stop();
            button.Scale = 1;
            pulse = isPicking ? button.Begin(RealTime).GrowThrough([(1.12f, 0.35), (1, 0.35)]).Loop() : null;
        });
        button.Life.AtEnd(() =>
        {
            if (Tools.Pick?.Take == take) Tools.Pick = null;
        });
        return button;
    }

    /// <summary>The setting for a square, by its coordinates or by a click.</summary>
    /// <param name="name">A full name for the fields, where <paramref name="what"/> alone is ambiguous.</param>
    protected Row SquareSetting(Words what, Func<Square> get, Func<Square, bool> set, Words? name = null) =>
        Bench.Setting(what, [.. CoordinateFields(name ?? what, get, set), PickButton(name ?? what, set)]);

    /// <summary>Two fields, which wait for Enter or the loss of the focus, so that no half-typed number is set.</summary>
    protected Node[] CoordinateFields(Words name, Func<Square> get, Func<Square, bool> set, float width = 72) =>
    [
        Bench.Number(Words.Join(name, " X"), () => get().SquareCol, x => set(get() with { SquareCol = x }), 0, Level.boardWidth - 1, width,
            waitsWhileTyping: true),
        Bench.Number(Words.Join(name, " Y"), () => get().SquareRow, y => set(get() with { SquareRow = y }), 0, Level.boardHeight - 1, width,
            waitsWhileTyping: true),
    ];

    /// <summary>An icon and a text, in green or red.</summary>
    protected Row Verdict(Func<(bool IsGood, Words Words)> judge)
    {
        var sign = Bench.Icon("Good", 26);
        var words = Bench.Prose("");
        return Bench.Follow(Bench.Line(sign, Bench.Filling(words)), _ =>
        {
            var (isGood, text) = judge();
            words.Words = text;
            words.Colour = isGood ? BenchInk.Good : BenchInk.Fault;
            sign.Picture = Bench.Art(isGood ? "IconGood" : "IconFault");
        });
    }

    /// <summary>Judges for <see cref="Verdict"/> whether the level provides enough for a goal.</summary>
    protected (bool IsGood, Words Words) JudgeSupply(Match3TargetItemEnum goal, int missing)
    {
        if (missing > 0) return (false, Text("Missing", missing));
        var isEndless = Manager.CheckTotalTargetTypesAvailableInBoard(goal) >= EditorTargetCounterSystem.Unlimited;
        return (true, Text(isEndless ? "Endless" : "Enough"));
    }

    /// <summary>A picture with a name, and a line of text below the name.</summary>
    protected Row Portrait(Node picture, Func<Words> name, Func<Words> details) => Bench.Line(
        new Row(Gap.None, picture) { Ground = Bench.Art("Cell"), Padding = 8 }, new Spacer(width: 2, height: 0),
        new Column(2, Bench.Say(name, 24), Bench.Say(details, Bench.Small, BenchInk.Quiet)) { Align = Align.Left, FillsWidth = true });
}
