namespace Dornapel.Platform.Outside;

/// <summary>A file from the web, or the reason why it couldn't be fetched.</summary>
public sealed record Download(byte[]? Bytes, string Fault = "")
{
    /// <summary>Whether the server has answered, but sent no such file. Otherwise, a missing file is the connection's fault.</summary>
    public bool IsRefused { get; init; }
}
