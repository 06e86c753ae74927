using Dornapel.Platform.Storage;

namespace Dornapel.Game.Editor;

/// <summary>A folder on the disk.</summary>
public sealed class DiskFileStore(string root) : IFileStore
{
    private readonly AssetFiles files = new(root);

    public string? Read(string name) => Try(() => files.ReadIfThere(name));

    public void Write(string name, ReadOnlySpan<byte> content)
    {
        var bytes = content.ToArray();
        Try(() => files.Replace(name, bytes));
    }

    public IEnumerable<string> List(string folder) =>
        Try(() => Directory.Exists(PathOf(folder))
            ? [.. Directory.GetFiles(PathOf(folder)).Select(file => Path.GetFileName(file))] : new List<string>());

    public void CreateFolder(string folder) => Try(() => Directory.CreateDirectory(PathOf(folder)));

    public void Delete(string name) => Try(() =>
    {
        if (files.Has(name)) File.Delete(PathOf(name));
    });

    public string PathOf(string name) => Path.GetFullPath(files.PathOf(name));

    private static void Try(Action work) => Try(() =>
    {
        work();
        return true;
    });

    /// <summary>Reports a missing permission as an <see cref="IOException"/>, like every other fault.</summary>
    private static T Try<T>(Func<T> work)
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
