namespace Dornapel.Game.Editor;

/// <summary>A folder that the editor reads and writes. All members may throw an <see cref="IOException"/>.</summary>
public interface IFileStore
{
    string? Read(string name);

    /// <summary>Writes the whole file, or leaves the old one as it was.</summary>
    void Write(string name, ReadOnlySpan<byte> content);

    /// <summary>Returns the names of the files in one of its folders, without the folder.</summary>
    IEnumerable<string> List(string folder);

    void CreateFolder(string folder);

    void Delete(string name);

    /// <summary>The full path, as shown to the designer.</summary>
    string PathOf(string name);
}
