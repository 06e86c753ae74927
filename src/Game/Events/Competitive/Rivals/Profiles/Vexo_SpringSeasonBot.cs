/*
 * Takes the level-by-level sum of its base record and rounds it to the steps of this contest.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

/// <summary>Like <see cref="Vexo_LikeFeverBot"/>, but with scores in multiples of five.</summary>
public sealed record Vexo_SpringSeasonBot(
    BotType BotType, BotRange ScoreChangePercentageRange, BotRange AvgTimeTakenPerLevel, BotRange ExtraGameSurfTime)
    : Vexo_LikeFeverBot(BotType, ScoreChangePercentageRange, AvgTimeTakenPerLevel, ExtraGameSurfTime)
{
    /// <summary>
    /// Integer division drops the remainder: 23 / 5 * 5 gives 20. A negative sum becomes 0.
    /// </summary>
    public override int GetScore(int minutes) =>
        Data is SpringSeasonBotInitializationData data ? Math.Max(0, Sum(minutes, data.avgScoreIncreasePerMinute) / 5 * 5) : 0;

    protected override BaseBotInitializationData TestData(int seed) => new SpringSeasonBotInitializationData(TestPace, seed);
}
