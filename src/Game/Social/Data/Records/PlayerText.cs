using System.Text.RegularExpressions;

namespace Dornapel.Game.Social.Data;

/// <summary>Cleans texts that other players have typed, before they are shown.</summary>
public static partial class PlayerText
{
    public const int MaxNameLength = 40;
    public const int MaxSloganLength = 200;
    public const int MaxMessageLength = 500;

    /// <summary>
    /// Removes formatting tags and line breaks, and cuts the text to a maximum length. Other words in angle brackets stay.
    /// </summary>
    public static string Clean(string? text, int longest)
    {
        // Repeats, because removing one tag may create another.
        for (text ??= ""; Tags().IsMatch(text);) text = Tags().Replace(text[..Math.Min(text.Length, 4 * longest)], "");
        if (text.Length > longest) text = text[..(char.IsHighSurrogate(text[longest - 1]) ? longest - 1 : longest)];
        return text.Any(char.IsControl) ? string.Concat(text.Select(letter => char.IsControl(letter) ? ' ' : letter)) : text;
    }

    /// <summary>Returns the text if it is a short https address, or else an empty text.</summary>
    public static string PictureAddress(string? text) =>
        text is { Length: <= 500 } && Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme == Uri.UriSchemeHttps
            ? text : "";

    [GeneratedRegex("</?(b|i|u|s|align|alpha|color|font|gradient|link|mark|material|size|sprite|style)(=[^<>]{0,60})?>|<#[0-9a-f]{3,8}>",
        RegexOptions.IgnoreCase)]
    private static partial Regex Tags();
}
