using System.Globalization;

namespace Dornapel.Platform.Scene;

/// <summary>
/// Where a line runs from right to left, as Hebrew and Arabic do. It has the direction of its first letter; figures run from left
/// to right in any script, and a space or a sign goes with its neighbours where these agree.
/// </summary>
internal static class Directions
{
    private enum Kind
    {
        Sign,
        Figure,
        Rightward,
        Leftward,
    }

    /// <summary>How deep each code of a line lies: odd runs leftward. Null for a line that has no such letter.</summary>
    public static int[]? Levels(string line)
    {
        if (!line.Any(IsLeftward)) return null;
        var kinds = new Kind[line.Length];
        for (var i = 0; i < line.Length; i++) kinds[i] = i > 0 && Clings(line[i]) ? kinds[i - 1] : KindOf(line, i);
        var first = Array.Find(kinds, kind => kind >= Kind.Rightward);
        var levels = new int[line.Length];
        var sides = new Kind[line.Length];
        var last = first;
        for (var i = 0; i < line.Length; i++)
        {
            if (kinds[i] >= Kind.Rightward) last = kinds[i];
            sides[i] = kinds[i] == Kind.Sign ? Kind.Sign : last;
        }
        for (var (i, before) = (0, first); i < line.Length; before = sides[i++])
        {
            if (sides[i] == Kind.Sign) sides[i] = sides.Skip(i).FirstOrDefault(side => side != Kind.Sign, first) == before ? before : first;
            levels[i] = sides[i] == Kind.Leftward ? kinds[i] == Kind.Figure ? 2 : 1 : first == Kind.Leftward ? 2 : 0;
        }
        return levels;
    }

    /// <summary>Puts the pieces of a line into the order in which they stand, from the left.</summary>
    public static void Arrange<T>(List<T> pieces, Func<T, int> levelOf)
    {
        for (var level = 2; level > 0; level--)
            for (var (from, to) = (0, 0); from < pieces.Count; from = ++to)
            {
                while (to < pieces.Count && levelOf(pieces[to]) >= level) to++;
                pieces.Reverse(from, to - from);
            }
    }

    /// <summary>An accent or a joiner: it belongs to the letter before it.</summary>
    public static bool Clings(char code) =>
        code is '\u200c' or '\u200d' || char.IsLowSurrogate(code) || char.GetUnicodeCategory(code) == UnicodeCategory.NonSpacingMark;

    private static bool IsLeftward(char code) =>
        code is (>= '\u0590' and <= '\u08ff') or (>= '\ufb1d' and <= '\ufdff') or (>= '\ufe70' and <= '\ufefc') && char.IsLetter(code);

    private static Kind KindOf(string line, int at) =>
        IsLeftward(line[at]) ? Kind.Leftward
        : char.IsLetter(line, at) ? Kind.Rightward
        : char.IsDigit(line[at]) || (line[at] is '.' or ',' or ':' or '/' && at > 0 && at + 1 < line.Length
            && char.IsDigit(line[at - 1]) && char.IsDigit(line[at + 1])) ? Kind.Figure : Kind.Sign;
}
