namespace Dornapel.Platform.Online;

/// <summary>A provider doesn't answer, so its tokens can't be checked. The message says why.</summary>
public sealed class ProviderException(string message, Exception cause) : Exception(message, cause);
