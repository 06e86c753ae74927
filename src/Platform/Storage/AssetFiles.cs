namespace Dornapel.Platform.Storage;

/// <summary>The files of an assets folder, by relative names such as "levels/3.json".</summary>
public sealed class AssetFiles(string root)
{
    public bool Has(string name) => File.Exists(PathOf(name));

    public string Read(string name) => File.ReadAllText(PathOf(name));

    public string? ReadIfThere(string name) => Has(name) ? Read(name) : null;

    /// <summary>Replaces a file atomically: the old content stays until the new one is on the disk.</summary>
    /// <exception cref="IOException"/>
    /// <exception cref="UnauthorizedAccessException"/>
    public void Replace(string name, ReadOnlySpan<byte> content)
    {
        var path = Path.GetFullPath(PathOf(name));
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        try
        {
            using (var file = File.Create(path + ".new"))
            {
                file.Write(content);
                file.Flush(flushToDisk: true);
            }
            File.Move(path + ".new", path, overwrite: true);
        }
        finally
        {
            if (File.Exists(path + ".new")) File.Delete(path + ".new");
        }
    }

    /// <summary>The full path, for callers that open files themselves.</summary>
    public string PathOf(string name) => Path.Combine(root, name);

    /// <summary>All files with an ending, including those in subfolders, in alphabetical order.</summary>
    public IEnumerable<string> Find(string folder, string ending) =>
        Directory.EnumerateFiles(PathOf(folder), "*" + ending, SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(root, file).Replace('\\', '/')).Order(StringComparer.Ordinal);
}
