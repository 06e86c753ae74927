namespace Dornapel.Game.Foundation;

/// <summary>A made-up rival in a race.</summary>
public sealed record CarRaceBotInitializationData(float oneLevelCompleteTimeInMinute, int randomSeedVal)
    : BaseBotInitializationData(randomSeedVal);
