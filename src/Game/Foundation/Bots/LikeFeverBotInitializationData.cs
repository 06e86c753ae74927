namespace Dornapel.Game.Foundation;

/// <summary>A bot in the contest for likes.</summary>
public sealed record LikeFeverBotInitializationData(float avgScoreIncreasePerMinute, int randomSeedVal)
    : BaseBotInitializationData(randomSeedVal);
