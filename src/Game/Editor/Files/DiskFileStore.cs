/*
 * Runs reads, writes, listing, folder creation and deletion under one root folder through
 * TranslateFaults, so callers such as LevelFiles need to catch only IOException.
 */
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Editor;

/// <summary>A folder on the disk.</summary>
public sealed class DiskFileStore(string root) : IFileStore
{
    private readonly AssetFiles files = new(root);

    public string? Read(string name) => TranslateFaults(() => files.ReadIfThere(name));

    public void Write(string name, ReadOnlySpan<byte> content)
    {
        // A lambda can't capture a span, so the content is copied to an array first.
        var bytes = content.ToArray();
        TranslateFaults(() => files.Replace(name, bytes));
    }

    /// <summary>
    /// A missing folder gives an empty list. The names are collected inside the delegate, so faults
    /// surface there and not during later enumeration.
    /// </summary>
    public IEnumerable<string> List(string folder) =>
        TranslateFaults(() => Directory.Exists(PathOf(folder))
            ? [.. Directory.GetFiles(PathOf(folder)).Select(file => Path.GetFileName(file))] : new List<string>());

    public void CreateFolder(string folder) => TranslateFaults(() => Directory.CreateDirectory(PathOf(folder)));

    /// <summary>
    /// Does nothing for a missing file, so LevelFiles.DropUnsaved can delete an original that was
    /// never stored.
    /// </summary>
    public void Delete(string name) => TranslateFaults(() =>
    {
        if (files.Has(name)) File.Delete(PathOf(name));
    });

    public string PathOf(string name) => Path.GetFullPath(files.PathOf(name));

    private static void TranslateFaults(Action work) => TranslateFaults<bool>(() =>
    {
        work();
        return true;
    });

    /// <summary>Reports a missing permission as an <see cref="IOException"/>, like every other fault.</summary>
    private static T TranslateFaults<T>(Func<T> work)
    {
        try
        {
            return work();
        }
        catch (UnauthorizedAccessException refused)
        {
            throw new IOException(refused.Message, refused);
        }
    }
}
