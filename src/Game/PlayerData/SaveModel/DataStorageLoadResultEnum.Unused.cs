namespace Dornapel.Game.PlayerData;

/// <summary>The result of loading a save model.</summary>
public enum DataStorageLoadResultEnum
{
    Disabled = 0,
    Failed = 1,
    Success = 2,
    UpdaterFailed = 3,
}
