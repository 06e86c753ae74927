/*
 * Checks which square a propeller flies to, and how the squares are scored. Each test draws a
 * small board as text rows, top row first, gives its level some goals and asks PropellerTargets,
 * which reads board and goals through that level. OpenGoals is used where only the kind of goal
 * matters, and Match3MyTargetItemManager where amounts or collectors do. Choosing a target doesn't
 * reserve it: the tests about several propellers call Reserve after each choice, and Release or
 * Reuse when one has landed.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Game.PowerUps;
using Dornapel.Tests.Blocks;
using Dornapel.Tests.Board;
using static Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Tests.PowerUps;

public class PropellerTargetTests
{
    // The scores of single items, and the factors by which a goal or a collector raises them.
    private const int PlainSweet = 11;
    private const int Balloon1 = 20;
    private const int PieWithFourHitsLeft = 652;
    /// <summary>
    /// The factors multiply. A plain sweet wanted by both a goal and a collector scores 11 * 300 *
    /// 10000 = 33,000,000, which still fits in an int.
    /// </summary>
    private const int GoalFactor = 300;
    private const int CollectorFactor = 10000;

    // Squares are written as [column,row], counted from the lower left.
    [Theory]
    [InlineData("bgy/p#o/rbg", SimpleBox, "[1,1]")]
    [InlineData("bgy/p#o/rbg", RedColor, "[0,0]")]
    [InlineData("bgy/pBo/r#g", Bomb, "[1,1]")]
    [InlineData("bcy/prc/ogb", BlueCup, "[1,0]", "[1,1]", "[2,0]")] // every square below a cup
    [InlineData("bgy/pfo/rbg", Balloon, "[1,1]")]
    [InlineData("bgy/pmo/rbg", Boomerang, "[1,1]")]
    [InlineData("bgy/pro/rbg", JarRedBug, "[2,1]")] // ladybugs like orange
    [InlineData("b", GreenColor, "[0,0]")] // without a green sweet, any will do
    public void A_propeller_targets_what_the_goals_need(string rows, Match3TargetItemEnum goal, params string[] expected)
    {
        var board = new TestBoard(rows.Split('/'), spawns: false, legend: "f FlyBalloon1, m Boomerang1");
        board.Level.Goals = new OpenGoals(goal);
        var targets = new PropellerTargets(board.Level);
        // Equally good squares take turns by chance, so one call proves little. Forty calls
        // without a reservation between them should show every candidate, such as the three
        // squares below the cup, and no other square.
        var found = Enumerable.Range(0, 40).Select(_ => targets.GetTargetForPropeller(start: new(2, 2)).ToString());
        // Order sorts the squares as text, so the expected ones must be listed in that order too.
        Assert.Equal(expected, found.Distinct().Order());
    }

    [Fact]
    public void A_propeller_targets_a_ladybug_or_a_piece_under_ice_or_a_square_without_carpet()
    {
        var bugs = new TestBoard(["bgo", "pro"], spawns: false).Level;
        bugs.Goals = new OpenGoals(JarRedBug);
        // Once a ladybug sits on the red sweet, that square alone is expected, although the board
        // has orange sweets too.
        bugs.Board[1, 0].Drop!.IsLadyBugOn = true;
        Assert.Equal("[1,0]", Seek(bugs));

        const string legend = """
            "i": "RedColor IceLayer1", "k": "RedColor IceLayer1 ChocoKulfi2x1H", "c": "RedColor BackCarpet", "r": "RedColor"
            """;
        // The k marks the right end of a piece that covers two squares.
        Assert.Equal("[1,0] [2,0]", Seek(new BlockBoard("     |     |iikir", blocks: "", "IceLayer 9, ChocoKulfi 1", legend).Level));
        // Column 3 is the only one whose sweet lies on no carpet.
        Assert.Equal("[3,0]", Seek(new BlockBoard("     |     |cccrc", blocks: "", "BackCarpet 9", legend).Level));

        static string Seek(Level level)
        {
            var targets = new PropellerTargets(level);
            var found = Enumerable.Range(0, 40).Select(_ => $"{targets.GetTargetForPropeller(start: new(0, 0))}");
            return string.Join(' ', found.Distinct().Order());
        }
    }

    [Fact]
    public void Flying_propellers_reserve_their_targets_and_leave_the_rest_to_others()
    {
        var board = new TestBoard(["###"], spawns: false);
        // The box on the right needs two hits.
        var square = board.Level.Board[2, 0];
        // The # in the drawing has already put a box here, so PriorObstacle isn't null.
        board.Level.Obstacles.ReplaceObstacleItem(square, square.PriorObstacle!, ObstacleItemType.SimpleBox2);
        board.Level.Goals = new OpenGoals(SimpleBox);
        var targets = new PropellerTargets(board.Level);
        var found = new List<int>();
        // The boxes need 1 + 1 + 2 = 4 hits, so four propellers are just enough to use up all of
        // them.
        for (var i = 0; i < 4; i++)
        {
            var target = targets.GetTargetForPropeller(start: new(1, 0));
            found.Add(target.SquareCol);
            // Without this, the next call would not know that a propeller is already on its way,
            // and could choose a box that needs no more hits.
            targets.Reserve(target);
        }
        // Sorted, because only the number of propellers for each box matters, not who takes which
        // first.
        Assert.Equal([0, 1, 2, 2], found.Order());
    }

    [Theory]
    [InlineData(false, PlainSweet * CollectorFactor)]
    [InlineData(true, PlainSweet * GoalFactor * CollectorFactor)]
    public void Sweets_for_a_collector_come_first_and_score_higher_if_a_goal_needs_them_too(bool isGoal, int score)
    {
        var level = new TestBoard(["r__"], spawns: false).Level;
        var goals = new Match3MyTargetItemManager(level);
        level.Goals = goals;
        if (isGoal) goals.CreateTargetItemModel(RedColor, 5);
        goals.RegisterCandyCollectorTargetItem(
            RedColor, new(level, SquareGroupBlockType.CandyCollectorBlock, [new(2, 0)]) { Durability = 3 });
        Assert.Equal(score, new PropellerTargets(level).GetTargetScoreForSquare(level.Board[0, 0], hasBackCarpet: false));
    }

    [Fact]
    public void A_balloon_is_not_targeted_once_the_goal_has_enough()
    {
        var level = new TestBoard(["f"], spawns: false, legend: "f FlyBalloon1").Level;
        var goals = new Match3MyTargetItemManager(level);
        level.Goals = goals;
        goals.CreateTargetItemModel(Balloon, 1);
        var targets = new PropellerTargets(level);
        Assert.Equal(Balloon1 * GoalFactor, targets.GetTargetScoreForSquare(level.Board[0, 0], hasBackCarpet: false));
        // The goal wanted one balloon and now has it. The score falls from 20 * 300 = 6000 to 0,
        // not to the plain 20, though the balloon is still on the board. The same PropellerTargets
        // must notice this, so it can't keep old scores.
        goals.AddToTargetItem(Balloon, 1);
        Assert.Equal(0, targets.GetTargetScoreForSquare(level.Board[0, 0], hasBackCarpet: false));
    }

    [Theory]
    [InlineData("SunFlower1", SunFlower, 0)]
    [InlineData("SimpleBox2", SimpleBox, 1)]
    public void A_hit_on_a_sunflower_also_ends_the_next_propellers_reservation_but_one_on_a_box_does_not(
        string obstacle, Match3TargetItemEnum goal, int reservationsLeft)
    {
        var level = new TestBoard(["sbg"], spawns: false, legend: $"s {obstacle}").Level;
        level.Goals = new OpenGoals(goal);
        var targets = new PropellerTargets(level);
        // Reserve returns the reservation, which is kept here so that exactly this one can be
        // released later.
        var first = targets.Reserve(targets.GetTargetForPropeller(start: new(2, 0)));
        targets.Reserve(targets.GetTargetForPropeller(start: new(2, 0)));
        // The first propeller lands, and the second is still on its way.
        first.Release();
        // For the box, the count goes from two to one with Release and stays there. For the
        // sunflower, this call must remove the remaining one as well.
        targets.Reuse(new(0, 0));
        Assert.Equal(reservationsLeft, targets.CountAt(new(0, 0)));
    }

    [Fact]
    public void A_pie_is_targeted_at_its_main_square()
    {
        // The underscores leave the four squares at the lower left empty for the pie, which is
        // added below as a block.
        var board = new TestBoard(["bgy", "__p", "__o"], spawns: false);
        board.Level.Goals = new OpenGoals(StraberryPie);
        board.Level.Blocks.Add(
            new(board.Level, SquareGroupBlockType.StraberryPieBlock, [new(0, 0), new(1, 0), new(0, 1), new(1, 1)]) { Durability = 4 });
        var targets = new PropellerTargets(board.Level);
        Assert.Equal(new(0, 0), targets.GetTargetForPropeller(start: new(2, 2)));
        Assert.Equal(PieWithFourHitsLeft * GoalFactor, targets.GetTargetScoreForSquare(board.Level.Board[0, 0], hasBackCarpet: false));
    }
}
