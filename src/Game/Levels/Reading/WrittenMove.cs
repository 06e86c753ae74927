using System.Globalization;
using System.Text.RegularExpressions;
using Dornapel.Game.Board;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Levels;

/// <summary>A move as text: "3,4-4,4" swaps two squares, "2,2" taps one, "mallet@3,4" uses a booster there.</summary>
public readonly partial record struct WrittenMove(Match3BoosterType Booster, MyBoardItemSquarePosition From, MyBoardItemSquarePosition? To)
{
    private static readonly Dictionary<string, Match3BoosterType> Tools = new()
    {
        ["mallet"] = Match3BoosterType.TapBreaker,
        ["glove"] = Match3BoosterType.PowerGlove,
        ["pins"] = Match3BoosterType.CrossCutter,
        ["gas"] = Match3BoosterType.GasBurst,
    };

    public static string Forms =>
        $"3,4-4,4 to swap, 2,2 to tap, {string.Join(", ", Tools.Keys.Select(tool => $"{tool}@2,2"))} to use a booster";

    /// <summary>Returns null if the text is no move.</summary>
    public static WrittenMove? Read(string text)
    {
        var match = Form().Match(text);
        if (!match.Success) return null;
        var tool = match.Groups["tool"];
        var to = match.Groups["to"];
        var booster = tool.Success ? Tools[tool.Value] : Match3BoosterType.None;
        return new(booster, Square(match.Groups["from"].Value), to.Success ? Square(to.Value) : null);
    }

    /// <summary>Returns the text that <see cref="Read"/> takes.</summary>
    public override string ToString()
    {
        var booster = Booster; // because a lambda in a struct can't read its properties
        var toolPrefix = string.Concat(Tools.Where(tool => tool.Value == booster).Select(tool => $"{tool.Key}@")); // empty without a tool
        var target = To is { } to ? $"-{to.SquareCol},{to.SquareRow}" : "";
        return $"{toolPrefix}{From.SquareCol},{From.SquareRow}{target}";
    }

    private static MyBoardItemSquarePosition Square(string text)
    {
        var comma = text.IndexOf(',');
        return new(int.Parse(text.AsSpan(0, comma), CultureInfo.InvariantCulture),
            int.Parse(text.AsSpan(comma + 1), CultureInfo.InvariantCulture));
    }

    [GeneratedRegex(@"^((?<tool>mallet|glove|pins|gas)@(?<from>\d{1,2},\d{1,2})|(?<from>\d{1,2},\d{1,2})(-(?<to>\d{1,2},\d{1,2}))?)$")]
    private static partial Regex Form();
}
