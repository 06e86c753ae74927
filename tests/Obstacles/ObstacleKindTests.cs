using Dornapel.Game.Board;

namespace Dornapel.Tests.Obstacles;

public class ObstacleKindTests
{
    [Fact]
    public void Every_layer_leads_to_an_existing_lower_one()
    {
        foreach (var kind in ObstacleKinds.Everything.Where(kind => kind.Durability > 1
            && kind.Type != ObstacleItemType.ItemBlockPlaceholderEnum))
            Assert.True(ObstacleKinds.Exists(kind.DecreasedType), $"{kind.Name} turns into {kind.DecreasedType}, which has no row.");
    }

    [Fact]
    public void All_kinds_of_a_family_count_for_one_goal()
    {
        foreach (var family in ObstacleKinds.Everything.GroupBy(kind => kind.Family))
            Assert.Single(family.Select(kind => kind.FamilyGoal).Distinct());
    }
}
