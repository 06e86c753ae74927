namespace Dornapel.Game.RemoteAssets;

/// <summary>The result of downloading a pack.</summary>
public enum ResultData
{
    Success,

    /// <summary>The connection failed: there is none, it is too slow, or it was cut off.</summary>
    Failed,

    /// <summary>The server doesn't have the pack as it is listed, or has no list.</summary>
    NotPublished,
    Damaged,
    NotWritten,
}
