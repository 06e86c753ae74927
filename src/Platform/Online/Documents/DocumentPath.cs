namespace Dornapel.Platform.Online;

/// <summary>Paths name a collection, a document in it, a collection of that document, and so on: "Teams/7/Messages/12".</summary>
public static class DocumentPath
{
    private const int MaxLength = 300;
    private const int MaxNameLength = 64;

    public static string IdOf(string path) => path[(path.LastIndexOf('/') + 1)..];

    public static string CollectionOf(string path) => path[..Math.Max(0, path.LastIndexOf('/'))];

    public static bool IsDocument(string? path)
    {
        var steps = CountSteps(path);
        return steps > 0 && steps % 2 == 0;
    }

    public static bool IsCollection(string? path) => CountSteps(path) % 2 == 1;

    /// <summary>
    /// Whether a text has only letters, digits, "_" and "-". Only such names may be steps of a path, or fields in a query.
    /// </summary>
    public static bool IsName(string? name) =>
        name is { Length: > 0 and <= MaxNameLength } && name.All(c => char.IsAsciiLetterOrDigit(c) || c is '_' or '-');

    /// <summary>Returns 0 for a path that no caller may name. Collections that begin with "_" belong to the host.</summary>
    private static int CountSteps(string? path)
    {
        if (path is not { Length: > 0 and <= MaxLength } || path[0] == '_') return 0;
        var steps = path.Split('/');
        return steps.All(IsName) ? steps.Length : 0;
    }
}
