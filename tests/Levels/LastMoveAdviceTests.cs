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
    private const Match3BoosterType LockedBooster = GasBurst;

    // The player has two of each booster in the first array. A mallet breaks one box. A glove takes all sweets of one colour, and spreads
    // the carpet under one of them to the others.
    [Theory]
    [InlineData(1, "\"SimpleBox\": 2", new[] { TapBreaker }, new[] { TapBreaker })]
    [InlineData(1, "\"SimpleBox\": 2, \"CrossRope\": 9", new[] { TapBreaker }, new Match3BoosterType[0])]
    [InlineData(1, "\"Propeller\": 1", new[] { TapBreaker }, new Match3BoosterType[0])]
    [InlineData(1, "\"SimpleBox\": 1, \"Rocket\": 1", new[] { TapBreaker }, new Match3BoosterType[0])]
    [InlineData(1, "\"SimpleBox\": 2", new[] { TapBreaker, LockedBooster }, new[] { TapBreaker })]
    [InlineData(2, "\"SimpleBox\": 2", new[] { TapBreaker }, new Match3BoosterType[0])]
    [InlineData(1, "\"SimpleBox\": 2", new[] { PowerGlove }, new Match3BoosterType[0])]
    [InlineData(1, "\"RedColor\": 7", new[] { PowerGlove, LockedBooster }, new[] { PowerGlove })]
    [InlineData(1, "\"RedColor\": 8", new[] { PowerGlove }, new Match3BoosterType[0])]
    [InlineData(1, "\"RedColor\": 7, \"SimpleBox\": 1", new[] { PowerGlove }, new Match3BoosterType[0])]
    [InlineData(1, "\"RedColor\": 7, \"BlueColor\": 5", new[] { PowerGlove }, new[] { PowerGlove })]
    [InlineData(1, "\"RedColor\": 1, \"BlueColor\": 1, \"GreenColor\": 1", new[] { PowerGlove }, new Match3BoosterType[0])]
    [InlineData(1, "\"BackCarpet\": 6", new[] { PowerGlove }, new[] { PowerGlove })]
    [InlineData(1, "\"BackCarpet\": 7", new[] { PowerGlove }, new Match3BoosterType[0])]
    [InlineData(1, "\"BlueCup\": 1", new[] { TapBreaker }, new Match3BoosterType[0])]
    public void Before_the_last_move_the_boosters_that_can_finish_the_level_are_pointed_out(
        int moves, string goals, Match3BoosterType[] ownedTwice, Match3BoosterType[] expected)
    {
        // There are two boxes, five blue and seven red sweets, and a cup that isn't above the exit. One of the red sweets lies on carpet.
        var data = LevelReader.Read("test", $$"""
            { "moves": {{moves}}, "colours": "bgyr", "goals": { {{goals}} }, "legend": { "k": "BackCarpet", "x": "exitPoint" },
              "board": ["rbrgyb", "brgyrg", "rgcryb", "#ygbr#"], "over": [["k.....", "......", "......", ".x...."]] }
            """);
        var clock = new Clock();
        var stock = new TwoOf(ownedTwice);
        using var play =
            new MyCandyLevelMaster(data, seed: 1, clock, new ClipLibrary([], Log.Silent), Log.Silent, new() { Stock = stock });
        play.State.PlayLevel();

        clock.Advance(6);

        Assert.Equal(expected, play.Boosters.InLevel.Hinted);
    }

    private sealed class TwoOf(Match3BoosterType[] owned) : IBoosterStock
    {
        public bool IsUnlocked(Match3BoosterType type) => type != LockedBooster;

        public int Count(Match3BoosterType type) => owned.Contains(type) ? 2 : 0;

        public bool Take(Match3BoosterType type) => Count(type) > 0;
    }
}
