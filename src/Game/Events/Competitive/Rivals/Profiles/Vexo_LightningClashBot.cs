using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A rival who scores every minute.</summary>
public sealed record Vexo_LightningClashBot(BotType BotType, BotRange ScoreChangePercentageRange) : Vexo_BaseBot(BotType)
{
    public override int GetScore(int minutes)
    {
        if (Data is not LightningClashBotInitializationData data) return 0;
        var dice = NewDice;
        return (int)Enumerable.Range(0, Math.Max(0, minutes)).Sum(_ => ScoreChangePercentageRange.Vary(data.scoreIncreasePerMinute, dice));
    }

    protected override BaseBotInitializationData TestData(int seed) => new LightningClashBotInitializationData(TestPace, seed);
}
