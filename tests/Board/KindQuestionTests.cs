/*
 * Checks two sets of answers about board kinds: which drop and obstacle kinds count for a level
 * goal, and whether a drop is a power-up, matches by colour or can be collected with another. The
 * first is compared with lists written out here, the second with the DropKinds table. Neither test
 * builds a board.
 */
using Dornapel.Game.Board;
using static Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Tests.Board;

public class KindQuestionTests
{
    [Theory]
    [InlineData(SimpleBox, "None", "SimpleBox1 SimpleBox2 SimpleBox3 SimpleBox3B SimpleBox4 SimpleBox4B SimpleBox5")]
    [InlineData(WoodenBox, "None", "WoodenBox1 WoodenBox2 WoodenBox2B WoodenBox3 WoodenBox3B WoodenBox4 WoodenBox4B")]
    [InlineData(IceLayer, "None", "IceObstacleLayer1 IceObstacleLayer2 IceLayer1 IceLayer2 IceLayer3 IceLayer4")]
    [InlineData(IceLayer2, "None", "IceLayer1 IceLayer2 IceLayer3 IceLayer4 IceObstacleLayer1 IceObstacleLayer2")]
    [InlineData(CrossRope, "None", "CrossRope1 CrossRope1B CrossRope2 CrossRope2B")]
    [InlineData(SunFlower, "None", "SunFlower1 SunFlower2 SunFlower3")]
    [InlineData(BackCarpet, "None", "BackCarpet")]
    [InlineData(LetterBox, "None", "LetterBoxCandy1 LetterBoxCandy2 LetterBoxCandy3")]
    [InlineData(JarRedBug, "None", "JarRedBug1 JarRedBug2 JarRedBug3 JarRedBug4 JarRedBug5")]
    [InlineData(CoinObstacle, "None", "CoinObstacle")]
    [InlineData(Clock, "None", "")]
    // GetDropTargetType returns "None" even for the goal of rainbows.
    [InlineData(MultiColorBooster, "None", "")]
    [InlineData(BlueCup2, "BlueCup", "")]
    [InlineData(Rocket, "RocketHorizontal RocketVertical", "")]
    [InlineData(Balloon, "FlyBalloon1 FlyBalloon2 FlyBalloon3 FlyBalloon4 FlyBalloon5 FlyBalloon6", "")]
    [InlineData(LeafAndTeddy, "LeafAndTeddy", "")]
    public void Each_goal_counts_the_right_kinds(Match3TargetItemEnum goal, string drops, string obstacles)
    {
        // Joining the kinds into text makes their order count too: IceLayer and IceLayer2 name the
        // same six kinds, but exchanging their lists would fail.
        Assert.Equal(drops, string.Join(' ', goal.GetDropTargetType()));
        Assert.Equal(obstacles, string.Join(' ', goal.GetObstacleTargetType()));
    }

    [Fact]
    public void The_questions_about_kinds_agree_with_their_table()
    {
        foreach (var kind in DropKinds.Everything)
        {
            Assert.Equal((kind.IsPowerBoost, kind.IsCandyMatchable), (kind.Type.IsPowerUp(), kind.Type.CheckColorCandyAt()));
            // Pairs are tried in both orders, and a kind also with itself. Two kinds with Colour 0
            // have equal colours, yet must not be collectable together, hence the Colour > 0.
            foreach (var other in DropKinds.Everything)
                Assert.Equal(kind.Colour > 0 && kind.Colour == other.Colour, kind.Type.CheckCollectableAt(other.Type));
        }
    }
}
