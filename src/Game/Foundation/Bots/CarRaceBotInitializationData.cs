namespace Dornapel.Game.Foundation;

/// <summary>The figures from which a bot in a race is made.</summary>
public sealed record CarRaceBotInitializationData(float oneLevelCompleteTimeInMinute, int randomSeedVal)
    : BaseBotInitializationData(randomSeedVal);
