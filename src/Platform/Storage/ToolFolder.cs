namespace Dornapel.Platform.Storage;

/// <summary>Where a tool keeps what it writes. Whatever a name says, it stays inside; and nothing is ever deleted.</summary>
/// <param name="root">Null: there is no such place, and nothing can be written.</param>
public sealed class ToolFolder(string? root)
{
    private const string Forbidden = "/\\:*?\"<>|";

    /// <summary>Makes one name of a text: it leads into no folder.</summary>
    public static string Clean(string name) =>
        string.Concat(name.Select(letter => char.IsControl(letter) || Forbidden.Contains(letter) ? '_' : letter));

    /// <param name="name">Its folders are parted by slashes. Those that lead back are left out.</param>
    public string PathOf(string name) => Path.Combine(
    [
        root ?? throw new IOException("This run has no folder for the player's data."),
        .. name.Split('/', '\\').Where(part => part.Trim('.', ' ') != "").Select(Clean),
    ]);

    public bool Has(string name) => root is not null && File.Exists(PathOf(name));

    public string? Read(string name) => Has(name) ? File.ReadAllText(PathOf(name)) : null;

    /// <returns>What went wrong; null: nothing.</returns>
    public string? Append(string name, string text) => Put(name, path => File.AppendAllText(path, text));

    /// <returns>What went wrong; null: nothing.</returns>
    public string? Write(string name, byte[] content) => Put(name, path => File.WriteAllBytes(path, content));

    private string? Put(string name, Action<string> write)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(PathOf(name))!);
            write(PathOf(name));
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return e.Message;
        }
    }
}
