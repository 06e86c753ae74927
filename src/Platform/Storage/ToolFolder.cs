namespace Dornapel.Platform.Storage;

/// <summary>The folder to which a tool writes. No name can lead out of it.</summary>
/// <param name="root">Null if there is no folder. Then nothing can be written.</param>
public sealed class ToolFolder(string? root)
{
    private const string Forbidden = "/\\:*?\"<>|";

    /// <summary>Turns a text into a single file name.</summary>
    public static string Clean(string name) =>
        string.Concat(name.Select(letter => char.IsControl(letter) || Forbidden.Contains(letter) ? '_' : letter));

    /// <param name="name">May contain folders, separated by slashes. Parts such as ".." are left out.</param>
    public string PathOf(string name) => Path.Combine(
    [
        root ?? throw new IOException("This run has no folder for the player's data."),
        .. name.Split('/', '\\').Where(part => part.Trim('.', ' ') != "").Select(Clean),
    ]);

    public bool Has(string name) => root is not null && File.Exists(PathOf(name));

    public string? Read(string name) => Has(name) ? File.ReadAllText(PathOf(name)) : null;

    /// <returns>The error, or null.</returns>
    public string? Append(string name, string text) => Put(name, path => File.AppendAllText(path, text));

    /// <returns>The error, or null.</returns>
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
