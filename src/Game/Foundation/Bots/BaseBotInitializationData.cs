namespace Dornapel.Game.Foundation;

/// <summary>The values that decide how a bot plays. The same values give the same bot on every device.</summary>
public abstract record BaseBotInitializationData(int randomSeedVal);
