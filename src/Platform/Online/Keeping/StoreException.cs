namespace Dornapel.Platform.Online;

/// <summary>A store has failed. The <see cref="WatchedStore"/> has already said so.</summary>
internal sealed class StoreException(Exception cause) : Exception("The documents can't be reached", cause);
