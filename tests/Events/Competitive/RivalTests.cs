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
    public void Paces_are_shuffled_around_their_average()
    {
        var league = bots.GetBotTimers(22, 180, 240);
        var middle = league.Min() + 10;
        Assert.InRange(middle, 180, 239);
        Assert.All(league.Chunk(11),
            run => Assert.Equal([-10, 0, 10, 20, 40, 60, 70, 80, 100, 120, 150], run.Order().Select(one => one - middle)));
        Assert.Equal([5, 15, 25, 35, 55, 75, 85, 95, 115, 135, 165], bots.GetBotTimersNew(11, 15, 20).Order());
        Assert.All(bots.GetBotTimersNew(20, 10, 120).Chunk(2), pair => Assert.True(pair is [>= 100 and <= 120, >= 140 and <= 190]));
    }

    [Theory]
    [InlineData(7300, 100, 72)]
    [InlineData(99, 100, 0)]
    [InlineData(-500, 100, 0)]
    [InlineData(500, 0, 0)]
    public void A_rival_scores_with_time_for_two_hours(double seconds, int pace, int levels) =>
        Assert.Equal(levels, Vexo_BotHandler.GetBotScore(seconds, pace));

    [Fact]
    public void No_two_rivals_in_a_table_have_the_same_name()
    {
        var assets = new AssetFiles(TestStage.Assets);
        using var game = new GameRoot(new() { ReadData = file => assets.ReadIfThere($"data/{file}") });
        var named = new Vexo_BotHandler(new Dice(3), game.Figures.Read<TeamModuleScriptable>());
        var names = Enumerable.Range(0, 50).Select(_ => named.GenerateBotData(new BonusLevelUser(), 90).DisplayName);
        Assert.Equal(50, names.Distinct().Count());
    }

    [Fact]
    public void A_group_of_a_bonus_level_is_stored_with_a_whole_score_and_without_ranks() => Assert.Matches(
        """^{"StartDate":0,"CurrentUserID":"Guest","eventGrpUsers":\[{"UserID":"[1-9]\d{8}",.*"RoundScore":4,"IsClaimed":false,""",
        JsonSerializer.Serialize(
            new EventUserClass<BonusLevelUser> { eventGrpUsers = [bots.GenerateBotData(new BonusLevelUser(), 90, reachScore: 4)] }));

    [Fact]
    public void Each_kind_of_rival_follows_its_curve()
    {
        BotRange half = new(50, 50), one = new(1, 1);
        var racer = (Vexo_CarRaceBot)new Vexo_CarRaceBot(BotType.EASY, half, one).InitializeBot(new CarRaceBotInitializationData(2, 1));
        Assert.Equal((3, 60), (racer.GetScore(12), racer.GetMinutesToReach(15)));
        Assert.Equal(7,
            new Vexo_LightningClashBot(BotType.PRO, half).InitializeBot(new LightningClashBotInitializationData(1, 1)).GetScore(5));
        Assert.Equal(9,
            new Vexo_LikeFeverBot(BotType.PRO, half, one, one).InitializeBot(new LikeFeverBotInitializationData(2, 1)).GetScore(7));
        Assert.Equal(5,
            new Vexo_SpringSeasonBot(BotType.PRO, half, one, one).InitializeBot(new SpringSeasonBotInitializationData(2, 1)).GetScore(7));

        var selector = new LightningClashBotSelectorCriteria([new(new(10, 20), [BotType.HARD])]);
        Assert.Equal([1, 4, 4], new[] { 15, 10, 20 }.Select(score =>
            Enumerable.Range(0, 60).Select(_ => selector.SelectBot(score, bots.Dice)).Distinct().Count()));
    }
}
