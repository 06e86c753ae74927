namespace Dornapel.Game.PlayerData;

public enum SyncResult
{
    /// <summary>The cloud could not be reached. Neither side has lost anything.</summary>
    Failed,

    /// <summary>The cloud has everything that this device has.</summary>
    Uploaded,

    /// <summary>The cloud has progress that this device lacks.</summary>
    CloudIsAhead,

    /// <summary>The cloud's copy has reached levels that this version lacks. Neither side was changed.</summary>
    NeedsNewerVersion,
}
