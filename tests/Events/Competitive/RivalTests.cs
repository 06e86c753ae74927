using System.Text.Json;
using Dornapel.Game;
using Dornapel.Game.Events.Competitive;
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Storage;
using Dornapel.Tests.Platform;

namespace Dornapel.Tests.Events.Competitive;

public class RivalTests
{
    private readonly Vexo_BotHandler bots = new(new Dice(3), null);

    [Fact]
    public void Paces_lie_at_fixed_distances_around_a_centre()
    {
        var league = bots.GetBotTimers(22, minimum: 180, maximum: 240);
        var centre = league.Min() + 10;
        Assert.InRange(centre, 180, 239);
        Assert.All(league.Chunk(11),
            run => Assert.Equal([-10, 0, 10, 20, 40, 60, 70, 80, 100, 120, 150], run.Order().Select(pace => pace - centre)));
        // The centre is the range plus the minimum: 15 + 20 = 35.
        Assert.Equal([-30, -20, -10, 0, 20, 40, 50, 60, 80, 100, 130],
            bots.GetBotTimersNew(11, range: 15, minimum: 20).Order().Select(pace => pace - 35));
        // Fast and slow rivals alternate around 10 + 120 = 130.
        Assert.All(bots.GetBotTimersNew(20, range: 10, minimum: 120).Chunk(2),
            pair => Assert.True(pair is [>= 100 and <= 120, >= 140 and <= 190]));
    }

    [Theory]
    [InlineData(7300, 100, 72)]
    [InlineData(99, 100, 0)]
    [InlineData(-500, 100, 0)]
    [InlineData(500, 0, 0)]
    public void A_rival_finishes_levels_at_its_pace_for_at_most_two_hours(double seconds, int pace, int levels) =>
        Assert.Equal(levels, Vexo_BotHandler.GetBotScore(seconds, pace));

    [Fact]
    public void No_two_rivals_in_a_table_have_the_same_name()
    {
        var assets = new AssetFiles(TestStage.Assets);
        using var game = new GameRoot(new() { ReadData = file => assets.ReadIfThere($"data/{file}") });
        var named = new Vexo_BotHandler(new Dice(3), game.Figures.Read<TeamModuleScriptable>());
        var names = Enumerable.Range(0, 50).Select(_ => named.GenerateBotData(new BonusLevelUser(), levelTime: 90).DisplayName);
        Assert.Equal(50, names.Distinct().Count());
    }

    [Fact]
    public void A_bonus_level_group_stores_scores_as_RoundScore() => Assert.Matches(
        """^{"StartDate":0,"CurrentUserID":"Guest","eventGrpUsers":\[{"UserID":"[1-9]\d{8}",.*"RoundScore":4,"IsClaimed":false,""",
        JsonSerializer.Serialize(new EventUserClass<BonusLevelUser>
        {
            eventGrpUsers = [bots.GenerateBotData(new BonusLevelUser(), levelTime: 90, reachScore: 4)],
        }));

    [Fact]
    public void Each_kind_of_rival_follows_its_curve()
    {
        // "half" adds 50 percent, and "one" is a minute.
        BotRange half = new(50, 50), one = new(1, 1);
        const int seed = 1;

        // Each level takes the racer 2 × 1.5 minutes, and a break of one minute follows: 4 minutes in all.
        var racer = (Vexo_CarRaceBot)new Vexo_CarRaceBot(BotType.EASY, half, one)
            .InitializeBot(new CarRaceBotInitializationData(2, seed));
        Assert.Equal((3, 60), (racer.GetScore(12), racer.GetMinutesToReach(15)));
        // 5 minutes with 1 × 1.5 points each bring 7.5 points, which are rounded down.
        Assert.Equal(7, new Vexo_LightningClashBot(BotType.PRO, half)
            .InitializeBot(new LightningClashBotInitializationData(1, seed)).GetScore(5));
        // A level and its break take 2 minutes. So 7 minutes bring 3 levels, with 2 × 1.5 points each.
        Assert.Equal(9, new Vexo_LikeFeverBot(BotType.PRO, half, one, one)
            .InitializeBot(new LikeFeverBotInitializationData(2, seed)).GetScore(7));
        // The same 9 points, rounded down to a multiple of five
        Assert.Equal(5, new Vexo_SpringSeasonBot(BotType.PRO, half, one, one)
            .InitializeBot(new SpringSeasonBotInitializationData(2, seed)).GetScore(7));

        // The limits of 10 and 20 don't belong to the range. Outside it, any of the four types may be selected.
        var selector = new LightningClashBotSelectorCriteria([new(new(10, 20), [BotType.HARD])]);
        Assert.Equal([1, 4, 4], new[] { 15, 10, 20 }.Select(score =>
            Enumerable.Range(0, 60).Select(_ => selector.SelectBot(score, bots.Dice)).Distinct().Count()));
    }
}
