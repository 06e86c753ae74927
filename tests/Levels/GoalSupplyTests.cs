using Dornapel.Game.Levels;

namespace Dornapel.Tests.Levels;

public class GoalSupplyTests
{
    private const string CupSpawner = """ "spawners": { "s": { "patternItems": [{ "dropItemType": "BlueCup" }, {}] } }, """;
    private const string SingleCupSpawner =
        """ "spawners": { "s": { "CandyPatterntype": "Once", "patternItems": [{ "dropItemType": "BlueCup" }, {}] } }, """;
    private const string Melons = """ { "patternItems": [{}, { "obstacleItemType": "WaterMelon1" }] } """;
    private const string MaxThreeCups =
        """ "limitBoardItemData": { "dropItemLimitsData": [{ "dropType": "BlueCup", "boardLimit": 2, "levelLimit": 3 }] }, """;

    [Theory]
    [InlineData("", "SimpleBox", 2, "")]
    [InlineData("", "SimpleBox", 5, "Target1: 3 SimpleBox missing.\n")]
    [InlineData("", "BlueColor", 999, "")]
    [InlineData("", "RedColor", 7, "Target1: 6 RedColor missing.\n")]
    [InlineData("", "BlueCup", 3, "Target1: 2 BlueCup missing.\n")]
    [InlineData(CupSpawner, "BlueCup", 999, "")]
    [InlineData(SingleCupSpawner, "BlueCup", 3, "Target1: 1 BlueCup missing.\n")]
    [InlineData(CupSpawner + MaxThreeCups, "BlueCup", 4, "Target1: 1 BlueCup missing.\n")]
    [InlineData("", "SunFlower", 50, "")]
    [InlineData("", "JarRedBug", 4, "Target1: 1 JarRedBug missing.\n")]
    [InlineData("", "Rocket", 9, "")]
    [InlineData("", "MilkBottle", 9, "Target1: 2 MilkBottle missing.\n")]
    // The level has no bees for its collector, which the message calls a pinboard.
    [InlineData(
        """
        "candyCollectorBlockData": [
          { "primaryX": 4, "primaryY": 1, "secondaryX": 4, "secondaryY": 1, "targetType": "HoneyBee", "amount": 2 }
        ],
        """,
        "BlueColor", 1, "Pinboard1: 2 HoneyBee missing.\n")]
    public void A_goal_that_the_level_cannot_give_is_reported(string fields, string goal, int amount, string message)
    {
        // The board holds two boxes, a red sweet, a cup, three bugs and seven milk bottles.
        // Sunflowers, rockets and blue sweets never run out.
        var level = LevelReader.Read("x", $$"""
            {
              "moves": 9, "colours": "bgyp", {{fields}}
              "goals": { "{{goal}}": {{amount}} },
              "legend": { "2": "SimpleBox2", "f": "SunFlower2", "j": "JarRedBug3", "s": "RandomDropColor", "x": "exitPoint" },
              "blocks": { "M": { "SquareGroupBlockType": "MilkBottlesBlock", "itemAmount": 7 } },
              "board": ["s....", "#2cfj", "MM.r.", "MM..x"]
            }
            """);
        var isEnough = message == "";
        Assert.Equal(new(isEnough, message), EditorTargetValidationService.ValidateTargets(level));
    }

    // Melons come from four spawners: m is open, p is the exit of a portal, M is covered by a chest, and r has a rope above it.
    // L is a chest without a spawner. Chests never go away.
    [Theory]
    [InlineData("BlueCup2", 1, "..c../...../.....", "Make a square an exitPoint.")]
    [InlineData("WaterMelon", 5, "p..../...../.....", "a portal ends here")]
    [InlineData("WaterMelon", 5, "m..../...../.....", null)]
    [InlineData("WaterMelon", 5, "#..../m..../.....", null)]
    [InlineData("WaterMelon", 5, "L..../m..../.....", "[0,1]: nothing can ever fall in here")]
    [InlineData("WaterMelon", 5, "M..../...../.....", "[0,2]: nothing can ever fall in here")]
    [InlineData("WaterMelon", 5, "...../r..../.....", "[0,1]: nothing can ever fall in here")]
    // When the freezer bursts, it covers the five sweets around it with ice.
    [InlineData("IceCubeLayer", 5, "FF../FF../....", null)]
    [InlineData("IceCubeLayer", 6, "FF../FF../....", "1 IceCubeLayer missing")]
    public void A_level_that_cannot_be_won_is_refused(string goal, int amount, string board, string? fault)
    {
        var text = $$"""
            {
              "moves": 9, "goals": { "{{goal}}": {{amount}} },
              "legend": {
                "L": "ChestObstacle1", "M": "ChestObstacle1", "r": "RopeUp", "i": "portalIn1", "u": "portalOut1"
              },
              "spawners": { "m": {{Melons}}, "p": {{Melons}}, "M": {{Melons}}, "r": {{Melons}} },
              "over": [{{(board.Contains('p') ? """ ["u....", ".....", "....i"] """ : "")}}],
              "blocks": { "F": { "SquareGroupBlockType": "IceFreezerBlock" } },
              "board": ["{{board.Replace("/", "\", \"", StringComparison.Ordinal)}}"]
            }
            """;
        string message;
        try
        {
            var level = LevelReader.Read("x", text);
            message = string.Join('\n', GoalCheck.FindFaults(level).Append(EditorTargetValidationService.ValidateTargets(level).Message));
        }
        catch (BrokenLevelException broken)
        {
            message = broken.Message;
        }
        Assert.Contains(fault ?? "", message);
        Assert.Equal(fault is null, message == "");
    }
}
