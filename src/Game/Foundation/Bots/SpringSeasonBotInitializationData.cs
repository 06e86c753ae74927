namespace Dornapel.Game.Foundation;

/// <summary>A made-up rival in the contest of spring.</summary>
public sealed record SpringSeasonBotInitializationData(float avgScoreIncreasePerMinute, int randomSeedVal)
    : BaseBotInitializationData(randomSeedVal);
