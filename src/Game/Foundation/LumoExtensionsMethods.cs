namespace Dornapel.Game.Foundation;

public static class LumoExtensionsMethods
{
    /// <summary>The text as written before it went through a markup file, with real line breaks.</summary>
    public static string ConvertEncodedStringToNormal(this string text) => text
        .Replace("&lt;", "<")
        .Replace("&gt;", ">")
        .Replace("&quot;", "\"")
        .Replace("&apos;", "'")
        // Last, or an escaped "&lt;" would be unescaped twice.
        .Replace("&amp;", "&")
        .Replace("\\n", "\n");
}
