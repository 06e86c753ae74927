/*
 * Checks what the tools used in a level and the boosters chosen before it do to the board, and
 * when they are taken from the player's stock. Begin builds a still board, a CountedBoosters stock
 * and the manager that joins them. A test then uses a booster, lets the clock run, and compares
 * the rows of the board and the list of taken boosters. Tools work with a delay, so several tests
 * change the board between the use and the effect.
 */
using Dornapel.Game;
using Dornapel.Game.Blocks;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.PowerUps;
using Dornapel.Tests.Blocks;
using Dornapel.Tests.Board;
using static Dornapel.Game.Foundation.Match3BoosterType;

namespace Dornapel.Tests.PowerUps;

public class BoosterTests
{
    /// <summary>The usual board, in the letters of <see cref="TestBoard"/>. Positions count its rows from the bottom.</summary>
    private static readonly string[] Rows = ["bgypor", "yporbg", "orbBgy", "bgypor", "ypc#bg", "orbgyp"];

    [Theory]
    [InlineData(TapBreaker, 1, 4, "bgypor/y_orbg/orbBgy/bgypor/ypc#bg/orbgyp")]
    [InlineData(TapBreaker, 3, 1, "bgypor/yporbg/orbBgy/bgypor/ypc_bg/orbgyp")]
    [InlineData(TapBreaker, 3, 3, "bg___r/y_____/o_____/b_____/ypc__g/orbgyp")]
    [InlineData(PowerGlove, 1, 4, "bgy_or/y_orbg/orbBgy/bgy_or/y_c_bg/orbgy_")]
    [InlineData(CrossCutter, 1, 1, "b_ypor/y_orbg/o_bBgy/b_ypor/__c___/o_bgyp")]
    [InlineData(GasBurst, 0, 0, "bgypor/yporbg/__bBgy/___por/__c_bg/____yp")]
    public void A_tool_clears_its_squares(Match3BoosterType tool, int column, int row, string expected)
    {
        var (board, boosters, stock) = Begin(ownedOfEach: 1);
        var goals = new OpenGoals(Match3TargetItemEnum.Rocket, Match3TargetItemEnum.Bomb);
        board.Level.Goals = goals;
        Assert.True(boosters.InLevel.Select(tool));
        // Selecting a tool puts it into the level's controls, so Tool is set only after Select has
        // returned true.
        board.Level.Controls.Tool!.UseOn(new(column, row));
        board.Rest();
        Assert.Equal(expected, string.Join('/', board.Rows()));
        Assert.Equal([tool], stock.Taken);
        // Rolling pins count as a rocket, and the gas bottle as a bomb.
        if (tool is CrossCutter or GasBurst)
            Assert.Equal([tool == GasBurst ? Match3TargetItemEnum.Bomb : Match3TargetItemEnum.Rocket], goals.Counts.Keys);
        // The only one is spent.
        Assert.False(boosters.InLevel.Select(tool));
    }

    [Theory]
    [InlineData(TapBreaker, 2, 1)] // a cup
    [InlineData(PowerGlove, 3, 1)] // a box
    [InlineData(GasBurst, 3, 3)] // a bomb
    [InlineData(CrossCutter, 9, 9)] // outside the board
    public void A_tool_without_any_effect_is_not_spent(Match3BoosterType tool, int column, int row)
    {
        // The stock holds one of each, so an empty list of taken boosters can't come from a lack
        // of them.
        var (board, boosters, stock) = Begin(ownedOfEach: 1);
        boosters.InLevel.Select(tool);
        board.Level.Controls.Tool!.UseOn(new(column, row));
        board.Rest();
        Assert.Equal(Rows, board.Rows());
        Assert.Empty(stock.Taken);
        // The tool stays selected, so the player can aim again at another square.
        Assert.Equal(tool, boosters.InLevel.Selected);
    }

    [Fact]
    public void A_disabled_tool_cannot_be_selected()
    {
        var (_, boosters, _) = Begin(ownedOfEach: 1);
        foreach (var tool in InLevelBoosters.All)
        {
            // The list is replaced in each round, so only the current tool is disabled. One of
            // each is owned, so nothing else can prevent the selection.
            boosters.InLevel.Disabled = [tool];
            Assert.False(boosters.InLevel.Select(tool));
        }
    }

    [Fact]
    public void A_tool_is_not_spent_if_its_target_is_gone_or_the_level_ends_first()
    {
        var (board, boosters, stock) = Begin(ownedOfEach: 1);
        // UseOn only starts the tool. The sweet is removed before any time passes, so the cutter
        // finds its target gone when it comes down.
        boosters.InLevel.UseOn(CrossCutter, new(3, 5));
        board.Level.Containers.RemoveContainerAt(board.Level.Board[3, 5]);
        board.Rest();
        Assert.Empty(stock.Taken);

        boosters.InLevel.UseOn(CrossCutter, new(3, 4));
        // Here the target is still there, but the level ends before the tool takes effect.
        board.Level.End(BoardStateEnum.Complete);
        board.Rest();
        Assert.Empty(stock.Taken);
        // The target's row hasn't changed.
        Assert.Equal(Rows[1], board.Rows()[1]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_mallet_is_spent_only_where_it_changes_something(bool isHitJustBefore)
    {
        // Each kind is tried without a goal and with the goal of its family, since an open goal
        // can decide whether a hit has an effect.
        foreach (var kind in ObstacleKinds.Everything)
            foreach (var goal in (Match3TargetItemEnum[])[Match3TargetItemEnum.None, kind.FamilyGoal])
            {
                // The board is a single square, and the legend makes its letter x stand for the
                // kind under test.
                var (board, boosters, stock) = Begin(ownedOfEach: 1, rows: ["x"], legend: $"x {kind.Type}");
                board.Level.Goals = new OpenGoals(goal);
                boosters.InLevel.UseOn(TapBreaker, new(0, 0));
                // The mallet comes down between 0.33 and 0.35 seconds later.
                board.Level.Clock.Advance(0.33);
                if (isHitJustBefore) board.Hit(0, 0);
                var square = board.Level.Board[0, 0];
                // Read after the extra hit, so that only the mallet's own change is counted.
                var before = square.PriorObstacle;
                board.Level.Clock.Advance(0.02);
                var isChanged = square.PriorObstacle != before;
                // Holds in both directions: a change must cost one mallet, and no change must cost
                // none.
                Assert.True(isChanged == (stock.Taken.Count == 1), $"{kind.Type} with the goal {goal}");
            }
    }

    [Fact]
    public void A_mallet_is_not_spent_on_a_pillar_whose_balloon_was_just_hit()
    {
        // The pillar fills the left column of the upper two rows. Rows count from the bottom, so
        // 0, 2 is its upper square.
        var board = new BlockBoard("P..|P..|...", """ "P": { "SquareGroupBlockType": "PillerBalloon", "Direction": "Up" } """);
        var stock = new CountedBoosters(2);
        var boosters = new InLevelBoosters(board.Level, (MyPowerBoostHandler)board.Level.PowerUps, stock);
        boosters.UseOn(TapBreaker, new(0, 2));
        // The hit comes 0.3 seconds after the mallet was used, just before it lands. The balloon
        // can't take a second hit so soon, so the mallet does nothing and isn't spent.
        board.Wait(0.3).Hit(0, 2).Wait(1);
        Assert.Empty(stock.Taken);
        boosters.UseOn(TapBreaker, new(0, 2));
        board.Wait(1);
        // The upper balloon loses one hit to the board and one to the second mallet: 3 - 1 - 1 =
        // 1. The lower one keeps its three.
        Assert.Single(stock.Taken);
        // The remaining hits of each balloon, from the bottom to the top. Each began with three.
        Assert.Equal([3, 1], ((PillerBalloonBlockModel)board.Block).Balloons);
    }

    [Fact]
    public void Boosters_chosen_at_the_start_are_spent_when_the_play_counts_as_a_try()
    {
        var selection = new Match3BoosterItemSelection().Add(TNTAndKnife).Add(FlyingWhisk, isFromTimer: true).Add(MagicBowl);
        // Five of each are owned, so the stock refuses nothing here.
        var (board, boosters, stock) = Begin(ownedOfEach: 5, selection, streak: 2);
        boosters.ActiveBoosters();
        board.Rest();
        // The board's own bomb; a bomb and two rockets; a rainbow; from the streak, a rocket and a bomb. The whisk brings no sweet.
        Assert.Equal("*--BBBI", Specials(board));
        // Placing the sweets on the board costs nothing yet. Only UseBoosters, called when the
        // play counts as a try, takes them from the stock.
        Assert.Empty(stock.Taken);
        boosters.UseBoosters();
        // The whisk is free while its timer runs.
        Assert.Equal([TNTAndKnife, MagicBowl], stock.Taken);
    }

    [Fact]
    public void A_booster_without_a_free_square_is_not_spent()
    {
        // Boxes and a bomb fill all six squares, so the rainbow has nowhere to go.
        var (board, boosters, stock) = Begin(ownedOfEach: 5, new Match3BoosterItemSelection().Add(MagicBowl), rows: ["###", "#B#"]);
        boosters.ActiveBoosters();
        boosters.UseBoosters();
        board.Rest();
        Assert.Empty(stock.Taken);
    }

    [Fact]
    public void Boosters_arrive_only_after_the_activation_move()
    {
        var (board, boosters, _) = Begin(ownedOfEach: 5, new Match3BoosterItemSelection().Add(TNTAndKnife), activationMove: 2);
        board.Level.Moves.TriggerMove();
        board.Rest();
        // After the first of two moves, only the board's own bomb is there.
        Assert.Equal("B", Specials(board));
        board.Level.Moves.TriggerMove();
        board.Level.Clock.Advance(3);
        // The second move adds a bomb and two rockets to that bomb. By then the input must be free
        // again, after the three seconds given for their arrival.
        Assert.Equal("-BBI", Specials(board));
        Assert.False(board.Level.InputLocks.Any);
    }

    [Fact]
    public void The_activation_move_locks_no_input_if_there_are_no_boosters()
    {
        // Nothing is selected here, although the stock isn't empty. A lock set for the arrival of
        // boosters would have nothing to end it.
        var (board, _, _) = Begin(ownedOfEach: 5, activationMove: 1);
        board.Level.Moves.TriggerMove();
        Assert.False(board.Level.InputLocks.Any);
    }

    [Fact]
    public void Special_sweets_given_by_the_game_are_spread_over_the_columns()
    {
        for (ulong seed = 0; seed < 50; seed++)
        {
            var board = new TestBoard([.. Enumerable.Repeat("????????", 5)], seed);
            var columns = board.Level.PowerUpPlaces.GetPowerUpPosWithRules(3).Take(3).Select(pos => pos.SquareCol).Order().ToArray();
            // At least one column must lie between two places. Columns 0, 3 and 6 would pass, but
            // 0, 1 and 5 would not.
            Assert.True(columns[1] - columns[0] >= 2 && columns[2] - columns[1] >= 2, $"seed {seed}: {string.Join(',', columns)}");
        }
    }

    [Fact]
    public void A_booster_leaves_the_players_stock_when_it_is_used()
    {
        using var game = new GameRoot();
        var used = new List<Match3BoosterType>();
        game.GameDelegates.onMultipleBoosterUsed.Listen(used.Add);
        game.MyDB.SaveRewardData(RewardTypes.TapBreaker, 1);
        // Uses the real stock, which keeps its counts in the player's saved data, instead of
        // CountedBoosters.
        var stock = new PlayerBoosters(game.MyDB, game.GameDelegates);
        Assert.True(stock.Take(TapBreaker));
        Assert.False(stock.Take(TapBreaker));
        Assert.Equal(0, game.MyDB.GetRewardData(RewardTypes.TapBreaker));
        // The refused second try must not be reported, so the listener hears of one use only.
        Assert.Equal([TapBreaker], used);
    }

    /// <summary>The letters of all special sweets on the board, sorted.</summary>
    private static string Specials(TestBoard board) => new([.. string.Concat(board.Rows()).Where("BI-*P".Contains).Order()]);

    /// <summary>
    /// Builds a board on which cleared squares stay empty, because nothing falls and nothing new
    /// spawns. Without rows it takes the usual ones. The streak and the activation move are set
    /// after the manager's constructor has run, so the constructor can't see them.
    /// </summary>
    private static (TestBoard Board, MyMatch3BoosterManager Boosters, CountedBoosters Stock) Begin(
        int ownedOfEach, Match3BoosterItemSelection? selection = null, int streak = 0, int activationMove = 0, string[]? rows = null,
        string legend = "")
    {
        var board = new TestBoard(rows ?? Rows, spawns: false, legend: legend);
        board.Level.Gravity.DeActiveGravity("test");
        board.Level.Clock.Advance(1);
        var stock = new CountedBoosters(ownedOfEach);
        var boosters = new MyMatch3BoosterManager(board.Level, (MyPowerBoostHandler)board.Level.PowerUps, stock, selection)
        { StreakStep = streak, GetBoosterActivationMoveNumber = activationMove };
        return (board, boosters, stock);
    }
}
