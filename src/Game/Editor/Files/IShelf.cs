namespace Dornapel.Game.Editor;

/// <summary>A folder that the editor reads and writes. Both may fail with an <see cref="IOException"/>.</summary>
public interface IShelf
{
    string? Read(string name);

    /// <summary>Whole or not at all.</summary>
    void Write(string name, ReadOnlySpan<byte> content);

    /// <summary>The names of the files in one of its folders.</summary>
    IEnumerable<string> List(string folder);

    void CreateFolder(string folder);

    void Delete(string name);

    /// <summary>What a person would call the file.</summary>
    string PathOf(string name);
}
