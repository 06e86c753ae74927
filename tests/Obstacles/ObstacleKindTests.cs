/*
 * Checks the table of obstacle kinds for consistency: a kind that outlasts a hit must name an
 * existing kind to become, and a family must agree on one goal.
 */
using Dornapel.Game.Board;

namespace Dornapel.Tests.Obstacles;

public class ObstacleKindTests
{
    [Fact]
    public void Every_obstacle_that_survives_a_hit_turns_into_an_existing_kind()
    {
        // The placeholder only marks the squares under a block, and never turns into anything.
        foreach (var kind in ObstacleKinds.Everything.Where(kind => kind.Durability > 1
            && kind.Type != ObstacleItemType.ItemBlockPlaceholderEnum))
            Assert.True(ObstacleKinds.Exists(kind.DecreasedType), $"{kind.Name} turns into {kind.DecreasedType}, which has no row.");
    }

    [Fact]
    public void All_kinds_of_a_family_have_the_same_family_goal()
    {
        // Distinct reduces a consistent family to one value, so Single fails on two.
        foreach (var family in ObstacleKinds.Everything.GroupBy(kind => kind.Family))
            Assert.Single(family.Select(kind => kind.FamilyGoal).Distinct());
    }
}
