/*
 * Checks the level editor's model through its edits, without pressing any buttons. Each edit is a
 * function on a board that is passed to EditorLevel.Edit, which returns a reason if it refuses the
 * edit, and the tests then look at the resulting level. Two tests make long random series of edits
 * and check general rules after them: saving and reading lose nothing, undoing leads back to the
 * start, and sweets reach every square. The others set up a small board and check one rule of
 * blocks, obstacles, portals, spawners, swaps or shuffles.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Editor;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Chance;
using Dornapel.Tests.Board;
using Dornapel.Tests.Platform;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Tests.Editor;

/// <summary>The rules of editing, without a screen.</summary>
public sealed class EditingTests
{
    /// <summary>
    /// The shared hen has no useful place of its own. Each test makes a copy with the square it
    /// needs.
    /// </summary>
    private static readonly PlacedBlock Hen = PlacedBlock.New(SquareGroupBlockType.HenBlock);

    /// <summary>
    /// The test framework makes a new object for each test case, so every case starts with an
    /// untouched board of 6 by 6 squares. Columns and rows count from 0, and row 5 is the top.
    /// </summary>
    private readonly EditorLevel edited = new(new(CandyEditorLevelController.NewLevel(6, 6)));

    /// <summary>
    /// Asks for the current level each time, because an edit or an undo can put another one in its
    /// place. A level kept in a variable would show an older state.
    /// </summary>
    private CandyLevelData Level => edited.CurrentLevel;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_thousand_random_edits_can_be_saved_at_any_time_and_all_undone(ulong seed)
    {
        // The seed fixes the whole series of edits, so a failure can be repeated exactly.
        var dice = new Dice(seed);
        // The level is kept as text, since the comparison at the end has to cover its whole
        // content.
        var original = LevelWriter.WriteStored(Level);
        // The tools are grouped because the dice pick a group first and then a tool from it. Short
        // lists such as the portals therefore come up as often as the long list of obstacles.
        Match3ToolData[][] palettes =
        [
            [Match3ToolData.Hole, Match3ToolData.NewBase(DropItemType.RandomDropColor), Match3ToolData.NewBase(DropItemType.None)],
            [.. DropTypeOperations.All.Select(Match3ToolData.NewropTypeTool)],
            [.. EditorSameTypeValidator.Families.SelectMany(family => family).Select(Match3ToolData.NewObstacleType)],
            [.. SquareGroupBlocksOperations.All.Append(Kulfi(ChocoKulfiEnum.ChocoKulfi3x1H))
                .SelectMany(it => new[] { it, it.Turned() }).Select(Match3ToolData.NewSquareGroupBlock)],
            [.. SquareFlag.All.Select(Match3ToolData.NewFlagTool),
                new(EditorActionSelection.SpawnPattern) { Pattern = new() { patternItems = [new()] } }],
            [new(EditorActionSelection.InPortal), new(EditorActionSelection.OutPortal), new(EditorActionSelection.ConveyorPortal),
                Match3ToolData.NewObstacleType(ObstacleItemType.TransporterObstacleUp)],
        ];

        using var stage = new TestStage();
        var pictures = new LevelPictures(stage.Stage);
        for (var i = 0; i < 1000; i++)
        {
            // Of the 40 numbers, 0 to 4 choose a change of the whole board, 5 to 7 swap two
            // squares, and 8 to 10 use the eraser. The other 29 use a tool, which adds in four of
            // five cases and otherwise removes. Refused edits are fine here, and the series simply
            // goes on.
            edited.Edit(dice.Next(40) switch
            {
                0 => board => board.OnLevelChange_WidthAndHeight(dice.Next(5, 10), dice.Next(5, 10)),
                1 => board => board.RandomlySwapDataBySquareType(dice),
                2 => board => board.TakeShape(CandyEditorLevelController.NewRandom(CandyEditorLevelController.NewLevel(8, 7), dice)),
                3 when dice.Next(2) == 0 => board => board.ExpandLevelData(),
                3 => board => board.GenerateMultiBoardItem(),
                4 => board => board.Turn(Anywhere()),
                < 8 => board => board.SwapTheseSquares(Anywhere(), Anywhere()),
                < 11 => board => board.ExecuteGlobalEraserGlobal(Anywhere()),
                _ => board => dice.Pick(dice.Pick(palettes)).PerformOperationOnThisSquare(board, Anywhere(), adds: dice.Next(5) > 0),
            });

            // Every twentieth state is saved, read again, checked and drawn.
            if (i % 20 > 0) continue;
            var text = LevelWriter.Write(edited.Draft);
            Assert.Contains("\"board\": [", text);
            Assert.Equal(LevelWriter.WriteStored(Level), LevelWriter.WriteStored(LevelDrafts.Read("a", text).Level));
            // Random edits may leave a level with other findings, such as one that can't be won,
            // but no series of them may make things overlap.
            Assert.DoesNotContain(new LevelAudit(new(stage.Stage.Texts)).Check(Level), found => found.Kind == CheckKind.Overlaps);
            var picture = stage.Root.Add(pictures.Marked(Level, new(Level.boardWidth, Level.boardHeight, 40), out _));
            // Draws the marked picture once, so that trouble in drawing shows up in the log, which
            // must be empty at the end.
            stage.Stage.Rehearse();
            picture.Remove();
        }
        while (edited.CanUndo) edited.UndoApply();

        Assert.Equal(original, LevelWriter.WriteStored(Level));
        // Once everything is undone, the level counts as saved again, because it is back in the
        // state it was opened in.
        Assert.True(edited.IsSaved);
        Assert.Empty(stage.Log);

        // Some of these squares lie just outside the board.
        Square Anywhere() => new(dice.Next(-1, Level.boardWidth + 1), dice.Next(-1, Level.boardHeight + 1));
    }

    /// <summary>
    /// After every single edit, each square must still get sweets from a spawner or a portal, and
    /// the level must have no faults other than unfinished portals. The squares here lie inside the
    /// board, unlike in the longer series above.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void The_board_can_be_played_after_any_edit_of_its_squares(ulong seed)
    {
        var dice = new Dice(seed);
        Match3ToolData[] tools =
        [
            Match3ToolData.Hole, Match3ToolData.Hole, Match3ToolData.NewBase(DropItemType.RandomDropColor),
            Match3ToolData.NewBase(DropItemType.None), new(EditorActionSelection.InPortal), new(EditorActionSelection.OutPortal),
        ];
        for (var i = 0; i < 600; i++)
        {
            // Holes and the eraser keep taking squares away. Below 12 squares the shape is filled
            // up again, so that later edits still have something to work on.
            if (Level.BaseSquares.Count() < 12) edited.ReplaceSquaresShapeInCurrentLevel(CandyEditorLevelController.NewLevel(6, 6));
            var squares = BoardSquareFinder.GetSquaresBetween(Anywhere(), Anywhere()).ToList();
            var tool = dice.Pick(tools);
            // Three times out of four one square is edited, and otherwise the whole area between
            // two random squares. Some tools accept a single square only, so they get one in any
            // case.
            if (dice.Next(4) > 0 || tool.IsSingle) squares = [squares[0]];

            // Of the twelve numbers, 0 undoes an edit, 1 changes the size, 2 erases, 3 removes a
            // portal and the other eight use the tool. A portal may have only one end yet, so the
            // removal takes the entry if there is one and the exit otherwise. Without portals, it
            // falls back to the default square.
            var edit = dice.Next(12);
            if (edit == 0) edited.UndoApply();
            else edited.Edit(edit switch
            {
                1 => board => board.OnLevelChange_WidthAndHeight(dice.Next(4, 9), dice.Next(4, 9)),
                2 => board => board.ExecuteGlobalEraserGlobal(squares[0]),
                3 => board => board.RemovePortal(Level.candyPortalData.Select(pair => pair.Entry ?? pair.Exit!.Value).FirstOrDefault()),
                _ => board => (tool with { CandyPortalIndex = dice.Next(4) }).ApplyTool(board, squares, adds: dice.Next(6) > 0),
            });

            // The number of the edit shows in the message if the test fails.
            Assert.Equal((i, ""), (i, string.Join(' ', UnfedSquares.Find(Level))));

            // Portals may still lack an end, which is reported at [-1,-1].
            Assert.DoesNotContain(LevelCheck.FindFaults(Level), fault => !fault.StartsWith("[-1,-1]", StringComparison.Ordinal));
        }

        Square Anywhere() => new(dice.Next(Level.boardWidth), dice.Next(Level.boardHeight));
    }

    /// <summary>
    /// A lesson step points to a square by its position. When the square goes, the step has to stay
    /// and be reported as a fault, so that it works again as soon as the square is back. Cutting
    /// the board to 3 by 3 also removes [2,3], as its rows then end at 2, and growing it must bring
    /// the step back to order.
    /// </summary>
    [Fact]
    public void A_step_of_the_lesson_is_kept_when_its_square_is_removed()
    {
        var at = new Square(2, 3);
        // The size is noted first because the level itself changes size below.
        var size = (Level.boardWidth, Level.boardHeight);
        edited.Edit(board => board.Level.tutorialBaseData.Add(new()
        {
            tutorialType = TutorialType.DoubleClick,
            primaryPosition = new() { x = 2, y = 3 },
            positions = [new() { x = 2, y = 3 }],
        }));
        edited.Edit(board => board.RemoveShape_ThisSquare(at));
        Assert.StartsWith("[2,3]: a step of the lesson", Assert.Single(LevelCheck.FindFaults(Level)));
        edited.Edit(board => board.AddShape_ThisSquare(at));
        edited.Edit(board => board.OnLevelChange_WidthAndHeight(3, 3));
        edited.Edit(board => board.OnLevelChange_WidthAndHeight(size.boardWidth, size.boardHeight));

        Assert.Empty(LevelCheck.FindFaults(Level));
        Assert.Single(Assert.Single(Level.tutorialBaseData).positions);
    }

    /// <summary>
    /// Each of the sixty seeds picks one of three goals and asks for 20 of it. The level made from
    /// this must contain enough of them, feed all its squares and have no faults. The seed is part
    /// of the comparison, so the message of a failure names it.
    /// </summary>
    [Fact]
    public void A_random_level_has_what_its_goals_ask_for_and_sweets_reach_every_square()
    {
        for (ulong seed = 0; seed < 60; seed++)
        {
            var template = CandyEditorLevelController.NewLevel(9, 9);
            var goal = new Dice(seed).Pick([Match3TargetItemEnum.SimpleBox, Match3TargetItemEnum.IceLayer, Match3TargetItemEnum.CrossRope]);
            template.targetItems = [new() { type = goal, targetItemAmount = 20 }];
            var level = CandyEditorLevelController.NewRandom(template, new(seed));

            Assert.Equal((seed, ""), (seed, string.Join(' ', UnfedSquares.Find(level))));
            Assert.True(EditorTargetValidationService.ValidateTargets(level).Result);
            Assert.Empty(LevelCheck.FindFaults(level));
        }
    }

    [Fact]
    public void An_invalid_edit_is_refused_and_changes_nothing()
    {
        // The hen covers the four squares from [0,5] to [1,4]. The kulfi at [1,5] therefore lies
        // partly under it, and [3,3] carries both a cross rope and a rope on its left side for the
        // cases below.
        edited.Edit(board =>
        {
            board.GenerateSquareGroupBlockData(Hen with { At = new(0, 5) });
            board.GenerateSquareGroupBlockData(Kulfi(ChocoKulfiEnum.ChocoKulfi2x1H) with { At = new(1, 5) });
            board.GenerateObstacleItem(new(3, 3), ObstacleItemType.CrossRope2);
            board.GenerateObstacleItem(new(3, 3), ObstacleItemType.RopeLeft);
            board.GenerateObstacleItem(new(4, 4), ObstacleItemType.LeafAndTeddy2);
        });
        // A kulfi may lie under another block, here under the hen.
        Assert.Single(Level.ChocoKulfis);

        // The cases can share one starting state because each of them is refused. The last two
        // lines check this: the reason must match, and the draft must be the very same object as
        // before, not just an equal one.
        var before = edited.Draft;
        (Refusal Reason, Action<CandyBoard> Edit)[] cases =
        [
            (Refusal.OverTheEdge, board => board.GenerateSquareGroupBlockData(Hen with { At = new(5, 3) })),
            // A wood cutter also covers the square above its own.
            (Refusal.OverTheEdge,
                board => board.GenerateSquareGroupBlockData(PlacedBlock.New(SquareGroupBlockType.WoodCutter) with { At = new(3, 5) })),
            (Refusal.OverAnother, board => board.GenerateSquareGroupBlockData(Hen with { At = new(1, 4) })),
            (Refusal.OverTheEdge, board => board.SwapTheseSquares(new(0, 5), new(5, 0))),
            (Refusal.OneOfAFamily, board => board.GenerateObstacleItem(new(3, 3), ObstacleItemType.CrossRope1)),
            // The left rope of [3,3] lies on the same side.
            (Refusal.RopeIsThere, board => board.GenerateObstacleItem(new(2, 3), ObstacleItemType.RopeRight)),
            (Refusal.DropInLeaves, board => board.RemoveDrop_ThisSquare(new(4, 4))),
            (Refusal.NoBelt, board => board.GenerateConveyorPortal(new(2, 2))),
        ];

        // In the first case, a hen at column 5 would need column 6, which the board doesn't have.
        // In the swap, the hen would land at [5,0] and stick out both to the right and below.
        Assert.All(cases, tried => Assert.Equal(tried.Reason, edited.Edit(tried.Edit)));
        Assert.Same(before, edited.Draft);
    }

    /// <summary>
    /// The family decides, not the strength or direction: CrossRope1 can't join CrossRope2, and a
    /// belt going left can't join one going up.
    /// </summary>
    [Theory]
    [InlineData(ObstacleItemType.CrossRope2, ObstacleItemType.CrossRope1, false)]
    [InlineData(ObstacleItemType.Tshirt1, ObstacleItemType.Tshirt2, false)]
    [InlineData(ObstacleItemType.SimpleBox1, ObstacleItemType.SimpleBox4B, false)]
    [InlineData(ObstacleItemType.JarRedBug1, ObstacleItemType.JarRedBug5, false)]
    [InlineData(ObstacleItemType.LeafAndTeddy1, ObstacleItemType.LeafAndTeddy3, false)]
    [InlineData(ObstacleItemType.TransporterObstacleUp, ObstacleItemType.TransporterObstacleLeft, false)]
    // IceLayer4 is a family of its own, and each side can have its own rope.
    [InlineData(ObstacleItemType.IceLayer1, ObstacleItemType.IceLayer4, true)]
    [InlineData(ObstacleItemType.BreakableRopeLeft, ObstacleItemType.BreakableRopeRight, true)]
    public void A_square_holds_one_of_each_family(ObstacleItemType lying, ObstacleItemType added, bool isAllowed) =>
        Assert.Equal(isAllowed, EditorSameTypeValidator.IsAllowed([lying], added));

    /// <summary>
    /// With "adds" set to false, the tool works as a remover. It needn't show the same block as the
    /// one on the board, only one of the same group: the saw's tool takes a balloon pillar but
    /// leaves a hen, and the tool for milk bottles takes the hen.
    /// </summary>
    [Theory]
    [InlineData(SquareGroupBlockType.WoodCutter, SquareGroupBlockType.PillerBalloon, true)]
    [InlineData(SquareGroupBlockType.MilkBottlesBlock, SquareGroupBlockType.HenBlock, true)]
    // A freezer isn't an ordinary block.
    [InlineData(SquareGroupBlockType.IceFreezerBlock, SquareGroupBlockType.HenBlock, false)]
    [InlineData(SquareGroupBlockType.WoodCutter, SquareGroupBlockType.HenBlock, false)]
    public void The_tool_for_a_line_removes_any_line_and_the_tool_for_an_ordinary_block_any_ordinary_block(
        SquareGroupBlockType tool, SquareGroupBlockType placed, bool isRemoved)
    {
        edited.Edit(board => board.GenerateSquareGroupBlockData(PlacedBlock.New(placed) with { At = new(2, 2) }));
        edited.Edit(board => Match3ToolData.NewSquareGroupBlock(PlacedBlock.New(tool)).ApplyTool(board, [new(2, 2)], adds: false));

        Assert.Equal(isRemoved, LevelBlocks.Of(Level).Count == 0);
    }

    /// <summary>
    /// The pattern has to match the whole name of an obstacle. SimpleBox\d therefore covers
    /// SimpleBox1 but not SimpleBox4B, and IceLayer4 isn't among the floor obstacles tested. The
    /// type stands in the comparison so that a failure tells which one is in the wrong layer.
    /// </summary>
    [Theory]
    [InlineData(CandyLayer.Floor, "IceLayer[1-3]|BackCarpet")]
    [InlineData(CandyLayer.Drop, @"(WaterMelon|HoneyBee|SunFlower|WhiteCream|YellowCream|DiamondRing|ChestObstacle|Tshirt)\d")]
    [InlineData(CandyLayer.Drop, "MoneyBankObstacle|CoinObstacle")]
    [InlineData(CandyLayer.UpperDrop, @"PinkJelly\d|IceObstacleLayer[12]|YellowJelly1")]
    [InlineData(CandyLayer.Top, @"SimpleBox\d|CrossRope\dB?|Ribbon\d")]
    [InlineData(CandyLayer.Wall, "BreakableRope.*")]
    public void Each_obstacle_lies_in_its_layer(CandyLayer layer, string kinds) => Assert.All(
        Enum.GetValues<ObstacleItemType>().Where(type => System.Text.RegularExpressions.Regex.IsMatch($"{type}", $"^({kinds})$")),
        type => Assert.Equal((type, layer), (type, type.GetLayer())));

    /// <summary>
    /// The ice was placed after the rope, so it goes first, then the rope, then the bomb and at
    /// last the square. After the fourth press there is no square any more, and both halves of the
    /// text are empty, which leaves the single space between them.
    /// </summary>
    [Fact]
    public void The_eraser_takes_the_latest_obstacle_first_then_the_others_then_the_sweet_then_the_square()
    {
        var at = new Square(2, 2);
        edited.Edit(board =>
        {
            board.AddDrop_ThisSquare(at, DropItemType.Bomb);
            board.GenerateObstacleItem(at, ObstacleItemType.CrossRope1);
            board.GenerateObstacleItem(at, ObstacleItemType.IceLayer1);
        });

        var contents = new List<string>();
        for (var press = 0; press < 4; press++)
        {
            edited.Edit(board => board.ExecuteGlobalEraserGlobal(at));
            contents.Add($"{Level.SquareAt(at)?.Drop} {string.Join(' ', Level.SquareAt(at)?.Obstacles ?? [])}");
        }
        Assert.Equal(["Bomb CrossRope1", "Bomb ", "None ", " "], contents);
    }

    /// <summary>
    /// The square holds a SimpleBox3. Asking for SimpleBox2 must leave it there although both
    /// belong to the same family, while asking for SimpleBox3 removes it.
    /// </summary>
    [Theory]
    [InlineData(ObstacleItemType.SimpleBox2, 1)]
    [InlineData(ObstacleItemType.SimpleBox3, 0)]
    public void Removing_takes_only_the_kind_that_is_chosen(ObstacleItemType chosen, int left)
    {
        var at = new Square(2, 2);
        edited.Edit(board => board.GenerateObstacleItem(at, ObstacleItemType.SimpleBox3));
        edited.Edit(board => board.DestroyObstacleItem(at, chosen));
        Assert.Equal(left, Level.SquareAt(at)!.Obstacles.Count());
    }

    [Fact]
    public void At_any_square_of_a_block_the_eraser_takes_only_the_block()
    {
        var hen = PlacedBlock.New(SquareGroupBlockType.HenBlock) with { At = new(2, 2) };
        // Any covered square except the hen's own place, to show that the eraser finds a block
        // from all of its squares.
        var other = hen.Squares().First(at => at != hen.At);
        edited.Edit(board =>
        {
            board.GenerateSquareGroupBlockData(hen);
            board.AddDrop_ThisSquare(other, DropItemType.Bomb);
        });

        edited.Edit(board => board.ExecuteGlobalEraserGlobal(other));
        Assert.Empty(LevelBlocks.Of(Level));
        // One press takes one thing. The bomb under the hen has to be left for the next press.
        Assert.Equal(DropItemType.Bomb, Level.SquareAt(other)!.Drop);
    }

    /// <summary>
    /// Two entries are placed in the bottom row and then two exits in the top row. The first exit
    /// joins the first open entry, which gives the pairs 0 to 2 and 1 to 3. Removing the square of
    /// one exit takes its whole pair, so the pair with the entry in column 1 is left.
    /// </summary>
    [Fact]
    public void Portal_ends_pair_in_the_order_of_placing_and_are_removed_together()
    {
        edited.Edit(board =>
        {
            foreach (var (x, isEntry) in new[] { (0, true), (1, true), (2, false), (3, false) })
                board.SetPortalData(new(x, isEntry ? 0 : 5), isEntry);
        });
        Assert.Equal([(0, 2), (1, 3)], Level.candyPortalData.Select(portal => (portal.inX, portal.outX)));

        edited.Edit(board => board.RemoveShape_ThisSquare(new(2, 5)));
        Assert.Equal(1, Assert.Single(Level.candyPortalData).inX);
    }

    /// <summary>
    /// An exit feeds its column, so the spawner there is switched off while the portal exists. It
    /// has to come back with its pattern of cups, whichever way the portal goes: by either end, by
    /// its number, with one of its squares, by moving the exit or by cutting the board.
    /// </summary>
    [Theory]
    [InlineData(5)]
    [InlineData(4)]
    public void A_column_gets_its_spawner_back_however_its_portal_is_removed(int exitRow)
    {
        Square entry = new(0, 0), exit = new(2, exitRow), elsewhere = new(4, 5);
        var cups = new CandySpawnPatternTypeData { patternItems = [new() { dropItemType = DropItemType.BlueCup }] };
        edited.Edit(board => board.PasteToSquarePattern(new(2, 5), cups));
        // An exit needs a hole above it, unless it is in the top row.
        if (exitRow < 5) edited.Edit(board => board.RemoveShape_ThisSquare(new(2, 5)));
        edited.Edit(board =>
        {
            board.SetPortalData(entry, isEntry: true);
            board.SetPortalData(exit, isEntry: false);
        });
        // Makes sure that the portal did switch the spawner off, since the checks below would
        // otherwise prove nothing.
        Assert.False(HasSpawner());

        Action<CandyBoard>[] removals =
        [
            board => board.RemovePortal(entry), board => board.RemovePortal(exit), board => board.RemovePortal(index: 0),
            board => board.RemoveShape_ThisSquare(entry), board => board.RemoveShape_ThisSquare(exit),
            // Moves the exit.
            board => board.SetPortalData(elsewhere, isEntry: false, number: 1),
            // Cuts off the exit's row.
            board => board.OnLevelChange_WidthAndHeight(width: 6, height: exitRow),
        ];

        // Each removal is undone after its check, so the next one starts with the same portal in
        // place.
        Assert.All(removals, removal =>
        {
            edited.Edit(removal);
            Assert.True(HasSpawner());
            edited.UndoApply();
        });

        // Looks at the last square listed for the exit's column, so it still works when the top
        // square has been removed or cut off.
        bool HasSpawner() => Level.BaseSquares.Last(square => square.x == exit.SquareCol) is { spawn: true, spawnPattern: not null };
    }

    /// <summary>
    /// All four squares of the hen move by three columns to the right and three rows down. So [1,4]
    /// changes places with [4,1], and the bomb from there ends up at [1,4]. The spawner belongs to
    /// the top of the column and isn't carried along.
    /// </summary>
    [Fact]
    public void A_swapped_block_changes_places_with_everything_on_its_new_squares()
    {
        // The hen's place is the upper left of its four squares. At [3,2], it also covers the bomb at [4,1].
        edited.Edit(board =>
        {
            board.GenerateSquareGroupBlockData(Hen with { At = new(0, 5) });
            board.AddDrop_ThisSquare(new(4, 1), DropItemType.Bomb);
            board.SwapTheseSquares(new(0, 5), new(3, 2));
        });

        Assert.Equal(new(3, 2), Assert.Single(LevelBlocks.Of(Level)).At);
        Assert.Equal(DropItemType.Bomb, Level.SquareAt(new(1, 4))!.Drop);
        Assert.True(Level.SquareAt(new(0, 5))!.spawn);
    }

    /// <summary>
    /// Unlike the hen, which moves as a whole, the saw stays where it is, and the swap exchanges
    /// what lies under it. The bomb from [4,4] goes to [1,1], and [4,4] gets a random sweet in
    /// return. In the second swap, nothing is stored at [1,2], while [3,3] has a random sweet
    /// again.
    /// </summary>
    [Fact]
    public void A_long_block_stays_when_a_square_under_it_is_swapped()
    {
        var saw = PlacedBlock.New(SquareGroupBlockType.WoodCutter) with { At = new(1, 1) };
        // The saw covers [1,1] and [1,2].
        edited.Edit(board =>
        {
            board.GenerateSquareGroupBlockData(saw);
            board.AddDrop_ThisSquare(new(4, 4), DropItemType.Bomb);
        });
        edited.Edit(board => board.SwapTheseSquares(new(4, 4), saw.At));
        edited.Edit(board => board.SwapTheseSquares(new(3, 3), new(1, 2)));

        Assert.Equal(saw.At, Assert.Single(LevelBlocks.Of(Level)).At);
        // A random sweet is never stored under a block, but a bomb is.
        Assert.Equal([DropItemType.Bomb, DropItemType.RandomDropColor, DropItemType.None, DropItemType.RandomDropColor],
            new Square[] { saw.At, new(4, 4), new(1, 2), new(3, 3) }.Select(at => Level.SquareAt(at)!.Drop));
    }

    [Fact]
    public void Items_under_a_block_stay_there_when_the_rest_is_shuffled()
    {
        edited.Edit(board =>
        {
            board.AddDrop_ThisSquare(new(0, 5), DropItemType.Bomb);
            board.GenerateSquareGroupBlockData(Hen with { At = new(0, 5) });
            board.GenerateObstacleItem(new(1, 4), ObstacleItemType.SimpleBox1);
        });
        // The level goes through its file form first, because what lies under a block has to
        // survive saving as well.
        var read = LevelDrafts.Read("a", LevelWriter.Write(edited.Draft)).Level;
        Assert.Equal(DropItemType.Bomb, read.SquareAt(new(0, 5))!.Drop);
        Assert.Single(read.SquareAt(new(1, 4))!.Obstacles);

        edited.Edit(board => board.RandomlySwapDataBySquareType(new(1)));
        Assert.Equal(DropItemType.Bomb, Level.SquareAt(new(0, 5))!.Drop);
        Assert.Single(Level.SquareAt(new(1, 4))!.Obstacles);
        // A square without a sweet and without a closed obstacle is allowed only under a block.
        // Anywhere else it would be a gap that the shuffle had left.
        var bareSquares = Level.BaseSquares.Where(square => square is { Drop: DropItemType.None, HasClosedObstacle: false });
        Assert.All(bareSquares, square => Assert.NotNull(LevelBlocks.At(Level, square.Pos)));
    }

    /// <summary>
    /// The shuffles build on one another, with three seeds for each level whose file name begins
    /// with a digit. After each one, the findings of the audit, the spawn patterns and the belts
    /// must be the same as in the opened level, square by square.
    /// </summary>
    [Fact]
    public void A_shuffle_causes_no_fault_in_any_level_and_can_be_undone()
    {
        using var stage = new TestStage();
        var audit = new LevelAudit(new(stage.Stage.Texts));
        foreach (var file in Directory.EnumerateFiles(Path.Combine(TestBoard.Assets, "levels"), "*.json")
            .Where(file => char.IsDigit(Path.GetFileName(file)[0])))
        {
            var opened = LevelDrafts.Read(file, File.ReadAllText(file));
            var shuffled = new EditorLevel(opened);
            for (ulong seed = 1; seed <= 3; seed++)
            {
                shuffled.Edit(board => board.RandomlySwapDataBySquareType(new(seed)));
                Assert.Equal(WhatHasToStay(opened.Level), WhatHasToStay(shuffled.CurrentLevel));
            }
            while (shuffled.CanUndo) shuffled.UndoApply();
            // Undoing all shuffles must lead back to the opened draft. The file is passed as the
            // message, so a failure names the level.
            Assert.True(shuffled.Draft.IsSameAs(opened), file);
        }

        IEnumerable<string> WhatHasToStay(CandyLevelData level) =>
        [
            .. audit.Check(level).Select(found => $"{level.GetNameOfThisLevel()}: {found.Text}"),
            .. level.BaseSquares.Select(square => $"{square.Pos} {square.spawnPattern?.patternItems.Count} {square.HasBelt}"),
        ];
    }

    [Fact]
    public void A_shuffle_that_can_change_nothing_says_so()
    {
        // Cups and belts stay in their places, and all other squares have the same content.
        edited.Edit(board => board.AddDrop_ThisSquare(new(2, 3), DropItemType.BlueCup));
        edited.Edit(board => board.GenerateObstacleItem(new(4, 4), ObstacleItemType.TransporterObstacleUp));

        // The refusal tells a shuffle with no effect apart from a successful one, which would
        // otherwise look the same on the board.
        Assert.Equal(Refusal.NothingToShuffle, edited.Edit(board => board.RandomlySwapDataBySquareType(new(1))));
    }

    /// <summary>
    /// A spawn pattern can move only to another square that makes sweets. Swapping [0,5] with [3,1]
    /// therefore leaves the cups at the top, but swapping it with [2,5], the top of another column,
    /// moves them there. A belt stays as well, while the ice lying on it goes along.
    /// </summary>
    [Fact]
    public void Two_spawners_that_are_swapped_exchange_what_they_make_and_belts_stay()
    {
        Square spawner = new(0, 5), other = new(2, 5), plain = new(3, 1), belt = new(4, 4);
        edited.Edit(board =>
        {
            board.PasteToSquarePattern(spawner, new() { patternItems = [new() { dropItemType = DropItemType.BlueCup }] });
            board.GenerateObstacleItem(belt, ObstacleItemType.TransporterObstacleUp);
            board.GenerateObstacleItem(belt, ObstacleItemType.IceLayer1);
        });

        edited.Edit(board => board.SwapTheseSquares(spawner, plain));
        edited.Edit(board => board.SwapTheseSquares(belt, plain));
        Assert.NotNull(Level.SquareAt(spawner)!.spawnPattern);
        Assert.Equal([ObstacleItemType.TransporterObstacleUp], Level.SquareAt(belt)!.Obstacles);
        Assert.Equal([ObstacleItemType.IceLayer1], Level.SquareAt(plain)!.Obstacles);

        edited.Edit(board => board.SwapTheseSquares(spawner, other));
        Assert.Null(Level.SquareAt(spawner)!.spawnPattern);
        Assert.NotNull(Level.SquareAt(other)!.spawnPattern);
    }

    /// <summary>
    /// A new shape hides what lies outside it instead of losing it. The bomb at [5,5] is outside
    /// the 3 by 3 shape and has to return with the larger one.
    /// </summary>
    [Fact]
    public void A_second_shape_brings_back_what_the_first_cut_off_and_every_column_keeps_one_spawner()
    {
        edited.Edit(board => board.AddDrop_ThisSquare(new(5, 5), DropItemType.Bomb));
        edited.ReplaceSquaresShapeInCurrentLevel(CandyEditorLevelController.NewLevel(3, 3));
        // The spawners have moved down to the new top row, which is row 2.
        Assert.Equal([2, 2, 2], Level.BaseSquares.Where(square => square.spawn).Select(square => square.y));

        edited.ReplaceSquaresShapeInCurrentLevel(CandyEditorLevelController.NewLevel(6, 8));
        // The bomb is back, and the new square above it is empty.
        Assert.Equal((DropItemType.Bomb, DropItemType.None), (Level.SquareAt(new(5, 5))!.Drop, Level.SquareAt(new(5, 6))!.Drop));

        // Each of the six columns has one spawner, in its top row.
        Assert.Equal(Enumerable.Repeat(7, 6), Level.BaseSquares.Where(square => square.spawn).Select(square => square.y));
    }

    /// <summary>
    /// A kulfi is described by its piece alone, so the block type stays at None.
    /// </summary>
    private static PlacedBlock Kulfi(ChocoKulfiEnum piece) => new(SquareGroupBlockType.None) { Piece = piece };
}
