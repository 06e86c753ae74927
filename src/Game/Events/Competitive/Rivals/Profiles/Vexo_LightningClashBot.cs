/*
 * Adds up one varied gain for each minute of the match.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A rival who scores every minute.</summary>
public sealed record Vexo_LightningClashBot(BotType BotType, BotRange ScoreChangePercentageRange) : Vexo_BaseBot(BotType)
{
    public override int GetScore(int minutes)
    {
        if (Data is not LightningClashBotInitializationData data) return 0;
        // New dice with the same seed replay the earlier minutes, so a later call continues the
        // same run.
        var dice = NewDice;
        var score = 0.0;
        for (var minute = 0; minute < minutes; minute++) score += ScoreChangePercentageRange.Vary(data.scoreIncreasePerMinute, dice);
        // The fraction is dropped only here: three gains of 2.5 give 7, not 6.
        return (int)score;
    }

    protected override BaseBotInitializationData TestData(int seed) => new LightningClashBotInitializationData(TestPace, seed);
}
