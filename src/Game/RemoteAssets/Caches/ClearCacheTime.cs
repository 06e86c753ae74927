namespace Dornapel.Game.RemoteAssets;

/// <summary>How often a cache of files is emptied.</summary>
public enum ClearCacheTime { DAILY, WEEKLY, MONTHLY }
