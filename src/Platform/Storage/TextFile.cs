using System.Text;

namespace Dornapel.Platform.Storage;

/// <summary>Text files that arrive as bytes, from the web or a server.</summary>
public static class TextFile
{
    /// <summary>Decodes UTF-8 and drops the byte order mark, as <see cref="File.ReadAllText(string)"/> does.</summary>
    public static string ToText(this byte[] file) => Encoding.UTF8.GetString(file).TrimStart('\uFEFF');
}
