namespace Dornapel.Game.Foundation;

/// <summary>A made-up rival in a duel of teams.</summary>
public sealed record LightningClashBotInitializationData(float scoreIncreasePerMinute, int randomSeedVal)
    : BaseBotInitializationData(randomSeedVal);
