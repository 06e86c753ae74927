namespace Dornapel.Game.Foundation;

/// <summary>A bot in the spring masters event.</summary>
public sealed record SpringSeasonBotInitializationData(float avgScoreIncreasePerMinute, int randomSeedVal)
    : BaseBotInitializationData(randomSeedVal);
