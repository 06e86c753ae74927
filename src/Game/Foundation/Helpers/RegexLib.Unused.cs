using System.Text.RegularExpressions;

namespace Dornapel.Game.Foundation;

/// <summary>Patterns for what players type.</summary>
public static class RegexLib
{
    /// <summary>Matches a character that is not allowed. The range )-1 stands for )*+,-./01.</summary>
    public const string AvailableCharacters =
        @"[^ a-zA-Z!$%&'()-12-9:;=?@\\_~`¡ÀÁÂÃÄÇÈÉÊËÌÍÎÏÑÒÓÔÕÖÙÚÛÜßàáâãäçèéêëìíîïñòóôõöùúûüÿčĞğİıŒœŞşŸ₩₽]";

    /// <summary>Matches several spaces in a row.</summary>
    public const string DoubleString = @"\s{2,}";
    public const string RemoveTags = @"<\/?[a-z][a-z0-9]*[^<>]*>|<!--.*?-->";

    /// <summary>Matches a character that is no plain letter or digit.</summary>
    public const string ASCII = "[^a-zA-Z0-9]";

    public const string IsEmail = $@"{Word}(?:\.{Word})*@(?:{Label}\.)+{Label}";

    private const string Word = "[a-z0-9!#$%&'*+/=?^_`{|}~-]+";
    private const string Label = "[a-z0-9](?:[a-z0-9-]*[a-z0-9])?";

    /// <summary>Returns the text with only the allowed characters, and with single spaces.</summary>
    public static string GetAvailableCharacters(string text)
    {
        var allowed = Regex.Replace(text, AvailableCharacters, "");
        var spaced = Regex.Replace(allowed, DoubleString, " ");
        // Never finds a tag, because < and > aren't allowed characters.
        return Regex.Replace(spaced, RemoveTags, "");
    }
}
