using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A rival who earns points with each level. The times are in minutes.</summary>
public record Vexo_LikeFeverBot(
    BotType BotType, BotRange ScoreChangePercentageRange, BotRange AvgTimeTakenPerLevel, BotRange ExtraGameSurfTime) : Vexo_BaseBot(BotType)
{
    // Despite its name, avgScoreIncreasePerMinute is added for each level.
    public override int GetScore(int minutes) =>
        Data is LikeFeverBotInitializationData data ? Sum(minutes, data.avgScoreIncreasePerMinute) : 0;

    protected override BaseBotInitializationData TestData(int seed) => new LikeFeverBotInitializationData(TestPace, seed);

    protected int Sum(int minutes, float pointsPerLevel)
    {
        var dice = NewDice;
        var time = 0.0;
        var sum = 0.0;
        while (time < minutes)
        {
            time += AvgTimeTakenPerLevel.Draw(dice) + ExtraGameSurfTime.Draw(dice);
            if (time <= minutes) sum += ScoreChangePercentageRange.Vary(pointsPerLevel, dice);
        }

        return (int)sum;
    }
}
