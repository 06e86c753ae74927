namespace Dornapel.Platform.Outside;

/// <summary>A file from the web, or why there is none.</summary>
public sealed record Download(byte[]? Bytes, string Fault = "");
