namespace Dornapel.Game.Foundation;

/// <summary>A bot in a race.</summary>
public sealed record CarRaceBotInitializationData(float oneLevelCompleteTimeInMinute, int randomSeedVal)
    : BaseBotInitializationData(randomSeedVal);
