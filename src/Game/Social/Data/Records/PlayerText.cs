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
    public static string Clean(string? text, int maxLength)
    {
        text ??= "";
        // Repeats, because removing one tag may create another. Very long texts are cut first, so that this doesn't take long.
        while (Tags().IsMatch(text)) text = Tags().Replace(text[..Math.Min(text.Length, 4 * maxLength)], "");
        if (text.Length > maxLength)
        {
            // A letter that takes two characters, such as an emoji, is never cut in half.
            var wouldCutLetter = char.IsHighSurrogate(text[maxLength - 1]);
            text = text[..(wouldCutLetter ? maxLength - 1 : maxLength)];
        }
        if (!text.Any(char.IsControl)) return text;
        return string.Concat(text.Select(letter => char.IsControl(letter) ? ' ' : letter));
    }

    /// <summary>Returns the text if it is a short https address, or else an empty text.</summary>
    public static string PictureAddress(string? text) =>
        text is { Length: <= 500 } && Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme == Uri.UriSchemeHttps
            ? text : "";

    [GeneratedRegex("</?(b|i|u|s|align|alpha|color|font|gradient|link|mark|material|size|sprite|style)(=[^<>]{0,60})?>|<#[0-9a-f]{3,8}>",
        RegexOptions.IgnoreCase)]
    private static partial Regex Tags();
}
