using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Online;

/// <summary>
/// The name of a folder with shared documents. It is made from an id in the folder, so it stays the same when the folder is moved.
/// </summary>
internal static class FolderName
{
    private const string IdFile = "documents.id";

    /// <summary>A drive on a network may take minutes to answer, and the game can't start without a name.</summary>
    private static readonly TimeSpan MaxWait = TimeSpan.FromSeconds(3);

    public static string Of(string folder, Log log)
    {
        var file = Path.Combine(folder, IdFile);
        var id = Path.GetFullPath(folder);
        try
        {
            id = Task.Run(() => ReadOrCreate(file)).WaitAsync(MaxWait).GetAwaiter().GetResult();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or TimeoutException)
        {
            log.Warn($"{file} can't be used, so the folder is known by its path this time: {e.Message}");
        }
        // The hash is a valid name, whatever the file contains.
        return $"folder:{Secrets.Hash(id)}";
    }

    private static string ReadOrCreate(string file)
    {
        // A power cut can leave an empty file.
        var isThere = File.Exists(file);
        if (isThere && File.ReadAllText(file) is { Length: > 0 } id) return id;

        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        var draft = $"{file}.{Guid.NewGuid():N}";
        try
        {
            File.WriteAllText(draft, Secrets.New());
            File.Move(draft, file, overwrite: isThere);
        }
        catch (IOException) when (!isThere && File.Exists(file))
        {
            // Another game has just created it.
        }
        finally
        {
            File.Delete(draft);
        }
        return File.ReadAllText(file);
    }
}
