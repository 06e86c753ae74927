using Dornapel.Game.Board;

namespace Dornapel.Tests.Board;

public class KindQuestionTests
{
    [Theory]
    [InlineData(1000, "", "101 102 103 106 104 107 105")]
    [InlineData(1200, "", "1601 1602 1605 1603 1606 1604 1607")]
    [InlineData(1500, "", "401 402 51 52 53 1701")]
    [InlineData(4800, "", "51 52 53 1701 401 402")]
    [InlineData(2000, "", "151 153 152 154")]
    [InlineData(2600, "", "451 452 453")]
    [InlineData(3100, "", "701")]
    [InlineData(4500, "", "1451 1452 1453")]
    [InlineData(4700, "", "1551 1552 1553 1554 1555")]
    [InlineData(9500, "", "8005")]
    [InlineData(4900, "", "")]
    [InlineData(400, "", "")]
    [InlineData(29, "25", "")]
    [InlineData(200, "200 300", "")]
    [InlineData(4300, "1100 1101 1102 1103 1104 1105", "")]
    [InlineData(9200, "1205", "")]
    public void Each_goal_counts_the_right_kinds(int goal, string drops, string obstacles)
    {
        Assert.Equal(drops == "" ? "0" : drops,
            string.Join(' ', ((Match3TargetItemEnum)goal).GetDropTargetType().Select(type => (int)type)));
        Assert.Equal(obstacles, string.Join(' ', ((Match3TargetItemEnum)goal).GetObstacleTargetType().Select(type => (int)type)));
    }

    [Fact]
    public void The_questions_about_kinds_agree_with_their_table()
    {
        foreach (var kind in DropKinds.Everything)
        {
            Assert.Equal((kind.IsPowerBoost, kind.IsCandyMatchable), (kind.Type.IsPowerUp(), kind.Type.CheckColorCandyAt()));
            foreach (var other in DropKinds.Everything)
                Assert.Equal(kind.Colour > 0 && kind.Colour == other.Colour, kind.Type.CheckCollectableAt(other.Type));
        }
    }
}
