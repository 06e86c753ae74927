namespace Dornapel.Platform.Storage;

/// <summary>The player's data can't be opened. The message is written for the player.</summary>
public sealed class StorageException(string message, Exception? cause = null) : Exception(message, cause)
{
    public StorageException(FolderMessage message, Exception? cause = null) : this($"{message}", cause) => Translatable = message;

    /// <summary>The message for a window in the player's language. Null if there is only an English one.</summary>
    public FolderMessage? Translatable { get; }
}
