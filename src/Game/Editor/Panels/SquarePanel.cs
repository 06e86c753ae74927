/*
 * Shows what lies on one square and lets the user remove things, set switches, turn or clear the
 * square, and edit its spawn pattern. ThingsOn lists the content from the top down as tools, and
 * the rows are built from that list, so a row can remove its thing by running the tool in reverse.
 * All changes go through Edit, which passes the square on to Manager.Edit.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>The content of one square, and its switches.</summary>
public sealed class SquarePanel : EditorPanel
{
    private readonly Square at;

    /// <summary>
    /// The panel needs a square that exists in the level; without one, reading its flags fails.
    /// </summary>
    private MyBoardItemSquareData Here => Level.SquareAt(at)!;

    public SquarePanel(LevelEditorManager editor, Square at) : base(editor)
    {
        this.at = at;
        var title = Text("SquareAt", ("place", KindNames.Of(at)));
        // The portrait can rely on a first thing, because Things always ends with the square
        // itself. The pattern panel exists only while the spawn switch is on, and it starts from a
        // new pattern if the square has none.
        Put(
            Rows(() => Things().Take(1).Select(Names.Of), TopThing),
            Bench.Rule(),
            Bench.Heading("Layers", Text("LiesHere")),
            Rows(() => Things().Select(Names.Of), ThingRow),
            Bench.Heading("Switches", Names.Of(EditorSection.Switches)));
        foreach (var flag in SquareFlag.All)
        {
            // A line sets the spawn switch apart from those before it.
            if (flag == SquareFlag.Spawn) Put(Bench.Rule());
            var caption = flag.HasNoEffect ? Text("NoEffect", ("what", Names.Of(flag))) : Names.Of(flag);
            Put(Bench.Tick(caption, () => flag.Get(Here), isOn => Edit(board => board.SetFlag(at, flag, isOn)),
                Bench.Picture(EditorSpritesCollections.GetSprite(flag), 38)));
        }
        Put(
            Bench.Line(
                Bench.Filling(Bench.Button(Text("Turn"), "Turn", () => Edit(board => board.Turn(at)))),
                Bench.Filling(Bench.Button(Text("Remove"), "Delete", Erase))),
            Bench.Live(() => Here.spawn, () => Here.spawn ? [Bench.Rule(), PatternPanel()] : []));

        Row TopThing(Words name, int _) => Portrait(editor.Pictures.Of(Things().First(), 76), () => title, () => name);

        EditorPatterDataToUI PatternPanel() => new(
            editor, Text("Pattern"), () => Here.spawnPattern ?? new(),
            pattern => Edit(board => board.PasteToSquarePattern(at, pattern)));
    }

    private void Erase()
    {
        // This has to come first, because after the erasing the content is no longer there to
        // remember.
        Manager.Tools.RememberErased(Level, at);
        Edit(board => board.ExecuteGlobalEraserGlobal(at));
    }

    /// <summary>The things on a square from the top down, as the tools that would paint them.</summary>
    public static IEnumerable<Match3ToolData> ThingsOn(CandyLevelData level, Square at)
    {
        // The visible block comes first, even where the level has no square. The hidden one is
        // listed last, and only if there is a square.
        if (LevelBlocks.At(level, at) is { } block) yield return Match3ToolData.NewSquareGroupBlock(block);
        if (level.SquareAt(at) is not { } square) yield break;

        // Obstacles are stored from the bottom up, so they are reversed, and the lookup keeps that
        // order within each group. Those on a layer above Floor go before the sweet and the rest
        // after it. A group without obstacles is simply empty.
        var obstacles = square.Obstacles.Reverse().ToLookup(type => type.GetLayer() > CandyLayer.Floor);
        var aboveSweet = obstacles[true];
        var belowSweet = obstacles[false];
        foreach (var type in aboveSweet) yield return Match3ToolData.NewObstacleType(type);
        if (square.Drop != DropItemType.None) yield return Match3ToolData.NewropTypeTool(square.Drop);
        foreach (var type in belowSweet) yield return Match3ToolData.NewObstacleType(type);

        if (LevelBlocks.At(level, at, isHidden: true) is { } piece) yield return Match3ToolData.NewSquareGroupBlock(piece);
    }

    /// <summary>The things here, and below them the square itself, which can be removed too.</summary>
    private IEnumerable<Match3ToolData> Things() => ThingsOn(Level, at).Append(Match3ToolData.NewBase(DropItemType.RandomDropColor));

    private void Edit(Action<CandyBoard> change) => Manager.Edit(change, at);

    private Row ThingRow(Words name, int place)
    {
        // Looked up once, when the row is built, so the cross removes this thing and not whatever
        // has its place later.
        var thing = Things().ElementAt(place);
        var picture = thing.Action == EditorActionSelection.Shape ? Bench.Picture("board/Tile", 40) : Manager.Pictures.Of(thing, 40);
        var cross = Bench.Cross(Text("RemoveKind", ("kind", name)), () => Edit(Remove));
        return Bench.Card(picture, Bench.Filling(Bench.Say(name)), cross);

        // With adds set to false, the tool takes its thing away instead of painting it.
        void Remove(CandyBoard board) => thing.PerformOperationOnThisSquare(board, at, adds: false);
    }
}
