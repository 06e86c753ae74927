namespace Dornapel.Platform.Storage;

/// <summary>The player's data can't be opened. The message is written for the player.</summary>
public sealed class StorageException(string message, Exception? cause = null) : Exception(message, cause);
