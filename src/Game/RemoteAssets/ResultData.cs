namespace Dornapel.Game.RemoteAssets;

/// <summary>The result of downloading a pack.</summary>
public enum ResultData
{
    Success,

    /// <summary>The download failed: offline, too slow, cut off, or larger than listed.</summary>
    Failed,
    NotPublished,
    Damaged,
    NotWritten,
}
