/*
 * Shows and edits the figures of the block whose main square was passed in. The constructor puts
 * together a portrait, the settings that suit the block's type, the goals it contributes to, and
 * buttons to turn or remove it. No block is kept: Block finds it in the level on every read.
 * Controls build a changed copy with a with-expression and hand it to Set, which replaces the old
 * block in one edit and lets the choice follow if the main square moves.
 */
using Dornapel.Game.Board;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>The figures of one placed block.</summary>
public sealed class BlockPanel : EditorPanel
{
    private const int Most = 999;

    /// <summary>
    /// The square for which the panel was built. It does not follow the block when that gets
    /// another main square; Set passes the choice on instead.
    /// </summary>
    private readonly Square at;
    /// <summary>
    /// The index of the cup that the next colour goes to. It belongs to the panel, not to the
    /// level, and starts at the first cup.
    /// </summary>
    private int cup;

    /// <summary>
    /// Requires a block at the main square; code that reads this does not check for null.
    /// </summary>
    private PlacedBlock Block => LevelBlocks.At(Level, at)!;

    /// <param name="at">Its main square.</param>
    public BlockPanel(LevelEditorManager editor, Square at) : base(editor)
    {
        this.at = at;
        var turn = Bench.Filling(Bench.Button(Text("Turn"), "Turn", () => Set(Block.Turned())));
        turn.IsEnabled = Block.CanTurn;
        Put(
            Bench.Live(() => Level, () => [Portrait(editor.Pictures.Of(Match3ToolData.Of(Block), 76), () => Names.Of(Block), Extent)]),
            Bench.Rule());
        Put(Settings());
        Put(Gifts());
        Put(Bench.Line(turn, Bench.Filling(Bench.Button(Text("Remove"), "Delete", () => editor.Edit(board => board.RemoveBlock(Block))))));
    }

    /// <summary>
    /// The far end is the last square that the block itself lists.
    /// </summary>
    private Words Extent() =>
        Text("Extent", ("first", KindNames.Of(at)), ("last", KindNames.Of(Block.Squares()[^1])));

    private void Set(PlacedBlock changed)
    {
        // Taken before the edit, because Block reads the level, which the edit is about to change.
        var block = Block;
        // If the edit is not made, the choice and the remembered figures stay as they are.
        if (!Manager.Edit(board => board.ReplaceBlock(block, changed), changed.At)) return;
        // The choice moves along only if it was on this block; a choice elsewhere is left alone.
        if (Tools.Chosen == at) Tools.Chosen = changed.At;
        Tools.KeepFiguresOf(changed);
    }

    /// <summary>
    /// Reads the figure from the current block at each call, and passes a new one through with to
    /// get the changed copy for Set. The stepper is given least and most as its limits.
    /// </summary>
    private Row Figure(string key, Func<PlacedBlock, int> get, Func<int, PlacedBlock> with, int least, int most) =>
        Bench.Setting(Text(key), Bench.Stepper(Text(key), () => get(Block), figure => Set(with(figure)), least, most));

    private Row Amount(string key, int most, int least = 1) =>
        Figure(key, block => block.Amount, figure => Block with { Amount = figure }, least, most);

    /// <summary>
    /// Chosen once, while the panel is built. The test for lines comes first, so a line gets length
    /// and direction whatever its type. Types without a case of their own get an amount and a list
    /// of further amounts that can grow. For the cream machine, a missing second amount reads as 0
    /// and is added when it is first set.
    /// </summary>
    private IEnumerable<Node> Settings() => Block.Type switch
    {
        _ when Block.IsLine =>
        [
            Figure("Length", block => block.Length, figure => Block with { Length = figure }, BlockSquares.ShortestLine,
                BlockSquares.LongestLine),
            Bench.Setting(Text("Leads"), Leads("Previous", BlockDirection.Left), Leads("Up", BlockDirection.Up),
                Leads("Down", BlockDirection.Down), Leads("Next", BlockDirection.Right)),
        ],
        SquareGroupBlockType.CandyCollectorBlock => Collector(),
        SquareGroupBlockType.JamCupsBlock => Cups(),
        SquareGroupBlockType.ChocoKulfiBlock =>
            [Amount("Kulfis", 7), Figure("Hits", block => block.Durability, figure => Block with { Durability = figure }, 1, 5)],
        SquareGroupBlockType.IceFreezerBlock => [Amount("Cold", 6)],
        SquareGroupBlockType.WhiteYellowCreamMachine =>
        [
            Amount("WhiteCreams", Most, least: 0),
            Figure("YellowCreams", block => block.SecondAmounts.FirstOrDefault(),
                figure => Block with { SecondAmounts = [figure, .. Block.SecondAmounts.Skip(1)] }, 0, Most),
            Bench.Rule(),
            new PatternForm(Manager, Text("Pattern"), () => Block.Pattern ?? new(), pattern => Set(Block with { Pattern = pattern })),
        ],
        SquareGroupBlockType.HenBlock or SquareGroupBlockType.BigPenguin or SquareGroupBlockType.PurpleChocolateBlock =>
            [Bench.Note(Text("NoFigures"))],
        _ =>
        [
            Amount("Amount", Most),
            Bench.Live(() => Block.SecondAmounts.Count, () => Block.SecondAmounts.Select((_, place) => SecondAmount(place))),
            Bench.Setting(Text("SecondAmounts"),
                Bench.Tool("Add", Text("AddAmount"), () => Set(Block with { SecondAmounts = [.. Block.SecondAmounts, 0] }))),
        ],
    };

    private Row SecondAmount(int place)
    {
        // The row refers to its amount by place. The rows are made again when the number of
        // amounts changes, so the places stay right after one is removed.
        var row = Figure("FurtherAmount", block => block.SecondAmounts[place], figure => WithSecond([figure]), 0, Most);
        row.Put(Bench.Cross(Text("RemoveKind", ("kind", Text("FurtherAmount"))), () => Set(WithSecond([]))));
        return row;

        // Replaces the amount at this place by those given. With 4, 7, 9 and place 1, passing 5
        // gives 4, 5, 9, and passing nothing gives 4, 9.
        PlacedBlock WithSecond(int[] amounts) =>
            Block with { SecondAmounts = [.. Block.SecondAmounts.Take(place), .. amounts, .. Block.SecondAmounts.Skip(place + 1)] };
    }

    private Node Leads(string icon, BlockDirection direction) =>
        Bench.Tool(icon, Names.Of(direction), () => Set(Block with { Direction = direction }), () => Block.Direction == direction);

    /// <summary>
    /// Each corner setting keeps the opposite corner fixed and lets Span work out the block anew.
    /// The verdict compares the amount asked for with what the level supplies.
    /// </summary>
    private IEnumerable<Node> Collector() =>
    [
        SquareSetting(Text("TopLeft"), () => at, corner => Span(corner, at + Block.Reach)),
        SquareSetting(Text("FarCorner"), () => at + Block.Reach, corner => Span(at, corner)),
        Bench.Rule(),
        Bench.Live(() => Block.Target, () =>
        [
            Bench.Setting(Words.Join(Text("Takes"), ": ", Names.Of(Block.Target)), Bench.Cell(
                Bench.Picture(Match3TargetItemsImages.Of(Block.Target), 42), Text("Takes"), new(54),
                () => KindPicker.OfGoals(Manager, Text("Takes"), [], goal => Set(Block with { Target = goal })))),
        ]),
        Amount("Amount", Most),
        Verdict(() => Judge(Block.Target, Block.Amount - Manager.SupplyOf(Block.Target))),
    ];

    /// <summary>
    /// The corners may come in any order. The main square takes the lowest column and the highest
    /// row, so the reach is never negative in columns and never positive in rows. Corners 2,3 and
    /// 5,7 give At 2,7 and Reach 3,-4, which leads back to 5,3.
    /// </summary>
    private void Span(Square one, Square other) => Set(Block with
    {
        At = new(Math.Min(one.SquareCol, other.SquareCol), Math.Max(one.SquareRow, other.SquareRow)),
        Reach = new(Math.Abs(one.SquareCol - other.SquareCol), -Math.Abs(one.SquareRow - other.SquareRow)),
    });

    /// <summary>
    /// The upper grid selects a cup, and the lower one gives it a colour. The cups' colours are the
    /// key of the live part, so their pictures are made again after a change.
    /// </summary>
    private IEnumerable<Node> Cups()
    {
        // There is one cup for each square of the block. The stored list may be shorter: missing
        // entries read as the default value, and setting a colour writes a full list. With four
        // squares and cup 2, entries 0, 1 and 3 are copied and entry 2 is replaced.
        var (places, colours) = (Enumerable.Range(0, Block.Squares().Count), DropKinds.Everything.Where(kind => kind.IsPlainColour));
        return
        [
            Bench.Caption(Text("Cups")),
            Bench.Live(() => string.Join(' ', Block.Cups), () => [Bench.Grid(places.Select(place => Bench.Cell(
                CupOf(Block.Cups.ElementAtOrDefault(place), 76), Text("Cup", place + 1), new(112, 96), () => cup = place,
                () => cup == place)))]),
            Bench.Say(() => Text("Cup", cup + 1), Bench.Small, BenchInk.Quiet),
            Bench.Grid(colours.Select(kind => kind.Type).Append(DropItemType.None).Select(colour => Bench.Cell(
                CupOf(colour, 48), colour == DropItemType.None ? Text("NoCup") : Names.Of(colour), new(64),
                () => Set(Block with { Cups = [.. places.Select(place => place == cup ? colour : Block.Cups.ElementAtOrDefault(place))] }),
                () => Block.Cups.ElementAtOrDefault(cup) == colour))),
        ];

        Node CupOf(DropItemType colour, float size) =>
            colour == DropItemType.None
                ? Bench.Icon("Delete", 36) : Bench.Picture(Match3TargetItemsImages.Of(Match3TargetItemEnum.JamCups, colour), size);
    }

    /// <summary>
    /// Lists the goals to which this block gives at least one. The heading is part of the first
    /// row, so it is absent when there are no such goals. The icon judges the supply of the whole
    /// level against the goal, not the share of this block.
    /// </summary>
    private IEnumerable<Node> Gifts()
    {
        yield return Bench.Rule();
        yield return Rows(() => Level.targetItems.Select(
            goal => (goal.type, goal.targetItemAmount, Gives: GiftOf(goal.type), Has: Manager.SupplyOf(goal.type)))
            .Where(goal => goal.Gives > 0), (goal, place) => Bench.Stack(
            place == 0 ? Bench.Heading("Goals", Text("Gives")) : null,
            Bench.Card(
                Bench.Picture(Match3TargetItemsImages.Of(goal.type), 40),
                Bench.Filling(Bench.Say(Text("GivesSome", ("some", goal.Gives), ("all", goal.targetItemAmount)))),
                Bench.Icon(goal.Has >= goal.targetItemAmount ? "Good" : "Fault", 26))));
    }

    /// <summary>
    /// Counts what this block gives by placing it alone in a new level and running the usual goal
    /// counter on that.
    /// </summary>
    private int GiftOf(Match3TargetItemEnum goal)
    {
        var alone = new CandyLevelData();
        LevelBlocks.Set(alone, [Block]);
        // The remainder drops whole multiples of Unlimited and keeps a smaller count as it is:
        // Unlimited + 3 becomes 3, and Unlimited itself becomes 0, which leaves the goal out of
        // the list.
        return EditorTargetCounterSystem.GetTotalTargetCount(goal, alone) % EditorTargetCounterSystem.Unlimited;
    }
}
