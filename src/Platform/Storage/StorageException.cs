namespace Dornapel.Platform.Storage;

/// <summary>The player's data can't be reached. The message is one sentence that a player understands.</summary>
public sealed class StorageException(string message, Exception? cause = null) : Exception(message, cause);
