namespace Dornapel.Platform.Online;

/// <summary>A store has failed, and the <see cref="FailureLoggingStore"/> has already logged it.</summary>
internal sealed class StoreException(Exception cause) : Exception("The documents can't be reached", cause);
