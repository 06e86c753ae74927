using System.Text;

namespace Dornapel.Platform.Storage;

/// <summary>Text files that come as bytes, from the web or a server.</summary>
public static class TextFile
{
    /// <summary>As <see cref="File.ReadAllText(string)"/> does, without the mark that some editors put at a file's head.</summary>
    public static string ToText(this byte[] file) => Encoding.UTF8.GetString(file).TrimStart('\uFEFF');
}
