/*
 * Builds the panel with which a designer edits one block on the board. The constructor stacks a
 * portrait, the controls that suit the block's type, the goal cards, and the buttons to turn or
 * remove the block. The panel keeps the block's square, not the block, and looks the block up in
 * the level at each use. Apart from removal, an edit makes a changed copy of the block and passes
 * it to OnDataChange, which swaps it into the level through the manager and then updates the
 * editor's tools.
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

/// <summary>The settings of one placed block.</summary>
public sealed class BlockProperySelection : EditorPanel
{
    /// <summary>
    /// Upper limit for figures without a tighter one of their own; the kulfis stop at 7, for
    /// example, and the cold at 6.
    /// </summary>
    private const int MaxFigure = 999;

    /// <summary>
    /// Fixed for the life of the panel. If an edit moves the main square, Tools.Chosen follows the
    /// block, but this field doesn't.
    /// </summary>
    private readonly Square at;
    /// <summary>
    /// Counts from 0 in the order of the block's squares, so the first cup is chosen at the start.
    /// The labels add 1.
    /// </summary>
    private int chosenCup;

    /// <summary>
    /// Looked up again at each call, so the controls read the block as it is after the latest edit.
    /// There must be a block at the square: the result isn't checked, and callers use its members
    /// directly.
    /// </summary>
    private PlacedBlock CurrentBlockData => LevelBlocks.At(Level, at)!;

    /// <param name="at">The block's main square.</param>
    public BlockProperySelection(LevelEditorManager editor, Square at) : base(editor)
    {
        this.at = at;
        var turnButton = Bench.Filling(Bench.Button(Text("Turn"), "Turn", () => OnDataChange(CurrentBlockData.Turned())));
        turnButton.IsEnabled = CurrentBlockData.CanTurn;
        // The portrait is built again when Level returns something else. The name and the extent
        // are passed as functions, so they are read from the current block.
        Put(
            Bench.Live(() => Level,
                () => [Portrait(editor.Pictures.Of(Match3ToolData.NewSquareGroupBlock(CurrentBlockData), 76),
                    () => Names.Of(CurrentBlockData), Extent)]),
            Bench.Rule());
        Put(Settings());
        Put(GoalCards());
        Put(Bench.Line(turnButton,
            Bench.Filling(
                Bench.Button(Text("Remove"), "Delete", () => editor.Edit(board => board.RemoveSquareGroupBlock(CurrentBlockData))))));
    }

    /// <summary>
    /// Names the range from the main square to the last entry of Squares(), so that list must not
    /// be empty.
    /// </summary>
    private Words Extent() =>
        Text("Extent", ("first", KindNames.Of(at)), ("last", KindNames.Of(CurrentBlockData.Squares()[^1])));

    /// <summary>Replaces the block. New blocks of its kind get the same figures. Returns false if the change is refused.</summary>
    private bool OnDataChange(PlacedBlock changed)
    {
        // Taken before the edit, because the board needs the block as it was. A lookup after the
        // edit could miss it if its main square has moved.
        var block = CurrentBlockData;
        var isReplaced = Manager.Edit(board => board.ReplaceBlock(block, changed), changed.At);
        if (!isReplaced) return false;
        // The main square can move. Take a collector whose top left corner is set to column 7, row
        // 1, while the far corner is at column 5, row 3. The smaller column and the higher row
        // give the new main square 5, 3, with a reach of 2, -2. The choice moves along only if
        // this block was the chosen one.
        if (Tools.Chosen == at) Tools.Chosen = changed.At;
        // Reached only after a successful edit, so refused figures aren't passed on to new blocks.
        Tools.CopyFiguresOf(changed);
        return true;
    }

    /// <summary>
    /// Both functions work on the current block: one reads the figure, and the other returns a copy
    /// with the new figure, which then goes through OnDataChange.
    /// </summary>
    private Row Figure(string key, Func<PlacedBlock, int> get, Func<int, PlacedBlock> change, int min, int max) =>
        Bench.Setting(Text(key), Bench.Stepper(Text(key), () => get(CurrentBlockData), figure => OnDataChange(change(figure)), min, max));

    /// <summary>
    /// The same BlockAmount appears under different labels, such as Kulfis, Cold or WhiteCreams.
    /// The minimum is 1 unless the caller allows 0.
    /// </summary>
    private Row AmountInput(string key, int max, int min = 1) =>
        Figure(key, block => block.BlockAmount, figure => CurrentBlockData with { BlockAmount = figure }, min, max);

    /// <summary>
    /// The arms are tried in order, once, when the panel is built. The test for a line comes first,
    /// so a line gets length and direction whatever its type. The cream machine keeps its yellow
    /// creams in the first second amount: setting 5 turns [3, 8] into [5, 8], and an empty list
    /// into [5]. A missing pattern is shown as a new one, and is stored only when it is edited.
    /// Types without an arm of their own get the general amounts at the end.
    /// </summary>
    private IEnumerable<Node> Settings() => CurrentBlockData.Type switch
    {
        _ when CurrentBlockData.IsLine =>
        [
            Figure("Length", block => block.Length, figure => CurrentBlockData with { Length = figure }, BlockSquares.MinLineLength,
                BlockSquares.MaxLineLength),
            Bench.Setting(Text("Leads"), DirectionButton("Previous", BlockDirection.Left), DirectionButton("Up", BlockDirection.Up),
                DirectionButton("Down", BlockDirection.Down), DirectionButton("Next", BlockDirection.Right)),
        ],
        SquareGroupBlockType.CandyCollectorBlock => GeneratePinBoardItem(),
        SquareGroupBlockType.JamCupsBlock => Cups(),
        SquareGroupBlockType.ChocoKulfiBlock =>
            [AmountInput("Kulfis", max: 7),
                Figure("Hits", block => block.Durability, figure => CurrentBlockData with { Durability = figure }, min: 1, max: 5)],
        SquareGroupBlockType.IceFreezerBlock => [AmountInput("Cold", max: 6)],
        SquareGroupBlockType.WhiteYellowCreamMachine =>
        [
            AmountInput("WhiteCreams", MaxFigure, min: 0),
            Figure("YellowCreams", block => block.SecondAmounts.FirstOrDefault(),
                figure => CurrentBlockData with { SecondAmounts = [figure, .. CurrentBlockData.SecondAmounts.Skip(1)] }, 0, MaxFigure),
            Bench.Rule(),
            new EditorPatterDataToUI(Manager, Text("Pattern"), () => CurrentBlockData.Pattern ?? new(),
                pattern => OnDataChange(CurrentBlockData with { Pattern = pattern })),
        ],
        SquareGroupBlockType.HenBlock or SquareGroupBlockType.BigPenguin or SquareGroupBlockType.PurpleChocolateBlock =>
            [Bench.Note(Text("NoFigures"))],
        _ =>
        [
            AmountInput("Amount", MaxFigure),
            Bench.Live(() => CurrentBlockData.SecondAmounts.Count,
                () => CurrentBlockData.SecondAmounts.Select((_, place) => GenerateSecondaryItemClone(place))),
            Bench.Setting(Text("SecondAmounts"), Bench.Tool("Add", Text("AddAmount"), NewSecondaryItem)),
        ],
    };

    /// <summary>
    /// Turns [4] into [4, 0]. The new count makes the Live column in Settings build its rows again,
    /// while a changed value leaves the rows in place.
    /// </summary>
    private void NewSecondaryItem() => OnDataChange(CurrentBlockData with { SecondAmounts = [.. CurrentBlockData.SecondAmounts, 0] });

    /// <summary>
    /// The row knows its amount by place, not by value. Removing an amount shifts the later ones,
    /// so the rows must then be rebuilt, which the changed count brings about.
    /// </summary>
    private Row GenerateSecondaryItemClone(int place)
    {
        var row = Figure("FurtherAmount", block => block.SecondAmounts[place], WithAmount, 0, MaxFigure);
        row.Put(Bench.Cross(Text("RemoveKind", ("kind", Text("FurtherAmount"))), () => OnDataChange(WithoutAmount())));
        return row;

        // With place 1 and amount 9, [4, 7, 2] becomes [4, 9, 2]. A new list is made, so the block
        // still in the level isn't altered before the edit is accepted.
        PlacedBlock WithAmount(int amount) => CurrentBlockData with
        {
            SecondAmounts = [.. CurrentBlockData.SecondAmounts.Select((old, index) => index == place ? amount : old)],
        };

        // With place 1, [4, 7, 2] becomes [4, 2].
        PlacedBlock WithoutAmount() => CurrentBlockData with
        {
            SecondAmounts = [.. CurrentBlockData.SecondAmounts.Where((_, index) => index != place)],
        };
    }

    /// <summary>
    /// The last function compares with the current block, so the button for the present direction
    /// shows as chosen.
    /// </summary>
    private Node DirectionButton(string icon, BlockDirection direction) =>
        Bench.Tool(icon, Names.Of(direction), () => OnDataChange(CurrentBlockData with { Direction = direction }),
            () => CurrentBlockData.Direction == direction);

    /// <summary>The settings of a collector.</summary>
    private IEnumerable<Node> GeneratePinBoardItem() =>
    [
        SquareSetting(Text("TopLeft"), () => at, corner => ApplyDataFromBoardSquare(corner, at + CurrentBlockData.Reach)),
        SquareSetting(Text("FarCorner"), () => at + CurrentBlockData.Reach, corner => ApplyDataFromBoardSquare(at, corner)),
        Bench.Rule(),
        Bench.Live(() => CurrentBlockData.Target, () =>
        [
            Bench.Setting(Words.Join(Text("Takes"), ": ", Names.Of(CurrentBlockData.Target)), Bench.Cell(
                Bench.Picture(Match3TargetItemsImages.Of(CurrentBlockData.Target), 42), Text("Takes"), new(54),
                () => KindPicker.OfGoals(Manager, Text("Takes"), taken: [],
                    goal => OnDataChange(CurrentBlockData with { Target = goal })))),
        ]),
        AmountInput("Amount", MaxFigure),
        Verdict(() => JudgeSupply(
            CurrentBlockData.Target,
            missing: CurrentBlockData.BlockAmount - Manager.CheckTotalTargetTypesAvailableInBoard(CurrentBlockData.Target))),
    ];

    // The main square is the top left corner. It has the highest row, because rows are counted from the bottom.
    private bool ApplyDataFromBoardSquare(Square corner, Square opposite) => OnDataChange(CurrentBlockData with
    {
        At = new(Math.Min(corner.SquareCol, opposite.SquareCol), Math.Max(corner.SquareRow, opposite.SquareRow)),
        Reach = new(Math.Abs(corner.SquareCol - opposite.SquareCol), -Math.Abs(corner.SquareRow - opposite.SquareRow)),
    });

    private IEnumerable<Node> Cups()
    {
        // One cup for each square of the block. The list of drops can be shorter than this, hence
        // ElementAtOrDefault wherever a cup is read.
        var places = Enumerable.Range(0, CurrentBlockData.Squares().Count);
        // Kinds that aren't plain colours can't be put in a cup. None is appended to the palette
        // below, so that a cup can be emptied.
        var colours = DropKinds.Everything.Where(kind => kind.IsPlainColour);
        return
        [
            Bench.Caption(Text("Cups")),
            Bench.Live(() => string.Join(' ', CurrentBlockData.BlockDrops), () => [Bench.Grid(places.Select(CupCell))]),
            Bench.Say(() => Text("Cup", chosenCup + 1), Bench.Small, BenchInk.Quiet),
            Bench.Grid(colours.Select(kind => kind.Type).Append(DropItemType.None).Select(ColourCell)),
        ];

        // Pressing a cup changes only the panel's own choice, not the level. The colour pressed
        // next goes into that cup.
        Node CupCell(int place) => Bench.Cell(
            JamCupButton(CurrentBlockData.BlockDrops.ElementAtOrDefault(place), size: 76), Text("Cup", place + 1), new(112, 96),
            () => chosenCup = place,
            () => chosenCup == place);

        Node ColourCell(DropItemType colour) => Bench.Cell(
            JamCupButton(colour, size: 48), colour == DropItemType.None ? Text("NoCup") : Names.Of(colour), new(64),
            () => SetCup(colour),
            () => CurrentBlockData.BlockDrops.ElementAtOrDefault(chosenCup) == colour);

        // Writes an entry for every place, so a short list is filled up. With four squares, the
        // drops [a] and the third cup chosen, setting b gives [a, None, b, None].
        void SetCup(DropItemType colour) => OnDataChange(CurrentBlockData with
        {
            BlockDrops =
            [
                .. places.Select(place => place == chosenCup ? colour : CurrentBlockData.BlockDrops.ElementAtOrDefault(place)),
            ],
        });

        // Not a button, but its picture: a cup, or a cross for none.
        Node JamCupButton(DropItemType colour, float size) =>
            colour == DropItemType.None
                ? Bench.Icon("Delete", 36) : Bench.Picture(Match3TargetItemsImages.Of(Match3TargetItemEnum.JamCups, colour), size);
    }

    /// <summary>A card for each goal to which the block contributes.</summary>
    private IEnumerable<Node> GoalCards()
    {
        // A function, so that Rows can evaluate it again. Rows compares the items as text, so a
        // card is renewed when the goal's amount, the block's share or the board's total changes.
        // The icon judges the whole board, not this block alone.
        var goals = () => Level.targetItems
            .Select(goal => (
                goal.type, goal.targetItemAmount, FromBlock: ContributionTo(goal.type),
                OnBoard: Manager.CheckTotalTargetTypesAvailableInBoard(goal.type)))
            .Where(goal => goal.FromBlock > 0);
        yield return Bench.Rule();
        // The heading stands in the first row, so that it appears only with a goal.
        yield return Rows(goals, (goal, place) => Bench.Stack(
            place == 0 ? Bench.Heading("Goals", Text("Gives")) : null,
            Bench.Card(
                Bench.Picture(Match3TargetItemsImages.Of(goal.type), 40),
                Bench.Filling(Bench.Say(Text("GivesSome", ("some", goal.FromBlock), ("all", goal.targetItemAmount)))),
                Bench.Icon(goal.OnBoard >= goal.targetItemAmount ? "Good" : "Fault", 26))));
    }

    /// <summary>
    /// Counts on a scratch level that holds nothing but this block, so the usual counter returns
    /// the block's own share. The scratch level never reaches the manager.
    /// </summary>
    private int ContributionTo(Match3TargetItemEnum goal)
    {
        var level = new CandyLevelData();
        LevelBlocks.Set(level, [CurrentBlockData]);

        // The supply of special sweets is always unlimited, and doesn't come from the block.
        var supply = EditorTargetCounterSystem.GetTotalTargetCount(goal, level);
        // An unlimited supply becomes 0, which GoalCards filters out, while a supply of 12 stays
        // 12.
        return supply < EditorTargetCounterSystem.Unlimited ? supply : 0;
    }
}
