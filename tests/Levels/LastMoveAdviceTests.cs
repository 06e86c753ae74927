using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;
using static Dornapel.Game.Foundation.Match3BoosterType;

namespace Dornapel.Tests.Levels;

public class LastMoveAdviceTests
{
    [Theory]
    [InlineData(1, "\"SimpleBox\": 2", new[] { TapBreaker }, new[] { TapBreaker })]
    [InlineData(1, "\"SimpleBox\": 2, \"CrossRope\": 9", new[] { TapBreaker }, new Match3BoosterType[0])]
    [InlineData(1, "\"Propeller\": 1", new[] { TapBreaker }, new Match3BoosterType[0])]
    [InlineData(1, "\"SimpleBox\": 1, \"Rocket\": 1", new[] { TapBreaker }, new Match3BoosterType[0])]
    [InlineData(1, "\"SimpleBox\": 2", new[] { TapBreaker, GasBurst }, new[] { TapBreaker })]
    [InlineData(2, "\"SimpleBox\": 2", new[] { TapBreaker }, new Match3BoosterType[0])]
    [InlineData(1, "\"SimpleBox\": 2", new[] { PowerGlove }, new Match3BoosterType[0])]
    [InlineData(1, "\"RedColor\": 7", new[] { PowerGlove, GasBurst }, new[] { PowerGlove })]
    [InlineData(1, "\"RedColor\": 8", new[] { PowerGlove }, new Match3BoosterType[0])]
    [InlineData(1, "\"RedColor\": 7, \"SimpleBox\": 1", new[] { PowerGlove }, new Match3BoosterType[0])]
    [InlineData(1, "\"RedColor\": 7, \"BlueColor\": 5", new[] { PowerGlove }, new[] { PowerGlove })]
    [InlineData(1, "\"RedColor\": 1, \"BlueColor\": 1, \"GreenColor\": 1", new[] { PowerGlove }, new Match3BoosterType[0])]
    [InlineData(1, "\"BackCarpet\": 6", new[] { PowerGlove }, new[] { PowerGlove })]
    [InlineData(1, "\"BackCarpet\": 7", new[] { PowerGlove }, new Match3BoosterType[0])]
    [InlineData(1, "\"BlueCup\": 1", new[] { TapBreaker }, new Match3BoosterType[0])]
    public void Before_the_last_move_the_boosters_that_can_finish_the_level_are_pointed_out(
        int moves, string goals, Match3BoosterType[] owned, Match3BoosterType[] expected)
    {
        // Seven red sweets, one of them on carpet, five blue ones, and a cup that stands beside the way out.
        var data = LevelReader.Read("test", $$"""
            { "moves": {{moves}}, "colours": "bgyr", "goals": { {{goals}} }, "legend": { "k": "BackCarpet", "x": "exitPoint" },
              "board": ["rbrgyb", "brgyrg", "rgcryb", "#ygbr#"], "over": [["k.....", "......", "......", ".x...."]] }
            """);
        var clock = new Clock();
        using var play =
            new MyCandyLevelMaster(data, 1, clock, new ClipLibrary([], Log.Silent), Log.Silent, new() { Stock = new TwoOf(owned) });
        play.State.PlayLevel();

        clock.Advance(6);

        Assert.Equal(expected, play.Boosters.InLevel.Hinted);
    }

    private sealed class TwoOf(Match3BoosterType[] owned) : IBoosterStock
    {
        public bool IsUnlocked(Match3BoosterType type) => type != GasBurst;

        public int Count(Match3BoosterType type) => owned.Contains(type) ? 2 : 0;

        public bool Take(Match3BoosterType type) => Count(type) > 0;
    }
}
