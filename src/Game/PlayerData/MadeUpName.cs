using System.Text.RegularExpressions;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.PlayerData;

/// <summary>The generated name of a player who has not chosen one, such as "User123".</summary>
public static partial class MadeUpName
{
    /// <param name="stem">"User" or "UserN".</param>
    public static string Make(Dice dice, string stem = "User") => $"{stem}{dice.Next(100, 999)}";

    public static bool Is(string name) => Form.IsMatch(name);

    [GeneratedRegex("^UserN?[0-9]{3}$")]
    private static partial Regex Form { get; }
}
