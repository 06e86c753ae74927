using Dornapel.Game.Levels;

namespace Dornapel.Tests.Levels;

public class GoalSupplyTests
{
    private const string Spawner = """ "spawners": { "s": { "patternItems": [{ "dropItemType": "BlueCup" }, {}] } }, """;
    private const string Once =
        """ "spawners": { "s": { "CandyPatterntype": "Once", "patternItems": [{ "dropItemType": "BlueCup" }, {}] } }, """;
    private const string Limit =
        """ "limitBoardItemData": { "dropItemLimitsData": [{ "dropType": "BlueCup", "boardLimit": 2, "levelLimit": 3 }] }, """;

    [Theory]
    [InlineData("", "SimpleBox", 2, "")]
    [InlineData("", "SimpleBox", 5, "Target1: 3 SimpleBox missing.\n")]
    [InlineData("", "BlueColor", 999, "")]
    [InlineData("", "RedColor", 7, "Target1: 6 RedColor missing.\n")]
    [InlineData("", "BlueCup", 3, "Target1: 2 BlueCup missing.\n")]
    [InlineData(Spawner, "BlueCup", 999, "")]
    [InlineData(Once, "BlueCup", 3, "Target1: 1 BlueCup missing.\n")]
    [InlineData(Spawner + Limit, "BlueCup", 4, "Target1: 1 BlueCup missing.\n")]
    [InlineData("", "SunFlower", 50, "")]
    [InlineData("", "JarRedBug", 4, "Target1: 1 JarRedBug missing.\n")]
    [InlineData("", "Rocket", 9, "")]
    [InlineData("", "MilkBottle", 9, "Target1: 2 MilkBottle missing.\n")]
    [InlineData(
        """
        "candyCollectorBlockData": [
          { "primaryX": 4, "primaryY": 1, "secondaryX": 4, "secondaryY": 1, "targetType": "HoneyBee", "amount": 2 }
        ],
        """,
        "BlueColor", 1, "Pinboard1: 2 HoneyBee missing.\n")]
    public void A_goal_that_the_level_cannot_give_is_named(string more, string goal, int amount, string message)
    {
        var level = LevelReader.Read("x", $$"""
            {
              "moves": 9, "colours": "bgyp", {{more}}
              "goals": { "{{goal}}": {{amount}} },
              "legend": { "2": "SimpleBox2", "f": "SunFlower2", "j": "JarRedBug3", "s": "RandomDropColor", "x": "exitPoint" },
              "blocks": { "M": { "SquareGroupBlockType": "MilkBottlesBlock", "itemAmount": 7 } },
              "board": ["s....", "#2cfj", "MM.r.", "MM..x"]
            }
            """);
        Assert.Equal(new(message == "", message), EditorTargetValidationService.ValidateTargets(level));
    }
}
