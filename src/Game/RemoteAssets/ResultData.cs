namespace Dornapel.Game.RemoteAssets;

/// <summary>How the download of a pack has ended.</summary>
public enum ResultData
{
    Success,

    /// <summary>It did not arrive: no connection, too slow, cut off, or larger than listed.</summary>
    Failed,
    NotPublished,
    Damaged,
    NotWritten,
}
