namespace Dornapel.Game.Foundation;

/// <summary>A bot in a duel.</summary>
public sealed record LightningClashBotInitializationData(float scoreIncreasePerMinute, int randomSeedVal)
    : BaseBotInitializationData(randomSeedVal);
