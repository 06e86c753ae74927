using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Online;

/// <summary>The name of a folder with shared documents. It is made from a file in the folder, so it stays when the folder is moved.</summary>
internal static class FolderName
{
    private const string NameFile = "documents.id";

    public static string Of(string folder, Log log)
    {
        // Whatever the file contains, its hash is a valid name, which no other host has.
        return $"folder:{Secrets.Hash(ReadId(folder, log))}";
    }

    private static string ReadId(string folder, Log log)
    {
        var file = Path.Combine(folder, NameFile);
        try
        {
            if (!File.Exists(file)) Create(file);
            return File.ReadAllText(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            log.Warn($"{file} can't be used, so the folder is known by its path: {e.Message}");
            return Path.GetFullPath(folder);
        }
    }

    private static void Create(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        var draft = $"{file}.{Guid.NewGuid():N}";
        File.WriteAllText(draft, Secrets.New());
        try
        {
            File.Move(draft, file);
        }
        catch (IOException) when (File.Exists(file))
        {
            // Another game was faster.
            File.Delete(draft);
        }
    }
}
