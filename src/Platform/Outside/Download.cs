namespace Dornapel.Platform.Outside;

/// <summary>A file from the web, or the reason why it couldn't be fetched.</summary>
public sealed record Download(byte[]? Bytes, string Fault = "");
