namespace Dornapel.Game.Foundation;

/// <summary>All that decides how a made-up rival plays: the same figures give the same rival on every machine.</summary>
public abstract record BaseBotInitializationData(int randomSeedVal);
