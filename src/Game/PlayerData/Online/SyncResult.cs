namespace Dornapel.Game.PlayerData;

public enum SyncResult
{
    /// <summary>The cloud has not answered. Neither copy has lost anything.</summary>
    Failed,

    /// <summary>The cloud has what this device has.</summary>
    Uploaded,

    /// <summary>The cloud's copy is further, and was left as it is.</summary>
    CloudIsAhead,

    /// <summary>The cloud's copy leads to levels that this game does not know. It was left as it is, and this device's too.</summary>
    CloudIsNewer,
}
