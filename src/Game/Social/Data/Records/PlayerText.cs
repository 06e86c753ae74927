using System.Text.RegularExpressions;

namespace Dornapel.Game.Social.Data;

/// <summary>Makes what somebody else has typed fit to be shown.</summary>
public static partial class PlayerText
{
    public const int LongestName = 40;
    public const int LongestSlogan = 200;
    public const int LongestMessage = 500;

    /// <summary>One line without the tags of styled text, cut to a length. Other words in angle brackets stay.</summary>
    public static string Clean(string? text, int longest)
    {
        // Taking one tag out may put another together.
        for (text ??= ""; Tags().IsMatch(text);) text = Tags().Replace(text[..Math.Min(text.Length, 4 * longest)], "");
        if (text.Length > longest) text = text[..(char.IsHighSurrogate(text[longest - 1]) ? longest - 1 : longest)];
        return text.Any(char.IsControl) ? string.Concat(text.Select(letter => char.IsControl(letter) ? ' ' : letter)) : text;
    }

    /// <summary>Empty unless it is a short https address.</summary>
    public static string PictureAddress(string? text) =>
        text is { Length: <= 500 } && Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme == Uri.UriSchemeHttps
            ? text : "";

    [GeneratedRegex("</?(b|i|u|s|align|alpha|color|font|gradient|link|mark|material|size|sprite|style)(=[^<>]{0,60})?>|<#[0-9a-f]{3,8}>",
        RegexOptions.IgnoreCase)]
    private static partial Regex Tags();
}
