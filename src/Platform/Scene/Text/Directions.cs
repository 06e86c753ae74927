using System.Globalization;

namespace Dornapel.Platform.Scene;

/// <summary>
/// Finds the parts of a line that run from right to left, as Hebrew and Arabic do. A line has the direction of its first letter. Numbers
/// run from left to right in any script. A space or a sign follows its neighbours if these agree, and otherwise the line.
/// </summary>
internal static class Directions
{
    private enum Kind
    {
        Sign,
        Digit,
        LeftToRight,
        RightToLeft,
    }

    /// <summary>
    /// Returns the level of each character. Odd levels run from right to left. Returns null for a line that has no such letter.
    /// </summary>
    public static int[]? Levels(string line)
    {
        if (!line.Any(IsRightToLeft)) return null;
        var kinds = new Kind[line.Length];
        for (var i = 0; i < line.Length; i++) kinds[i] = i > 0 && IsCombining(line[i]) ? kinds[i - 1] : KindOf(line, i);
        var first = Array.Find(kinds, kind => kind >= Kind.LeftToRight);
        var levels = new int[line.Length];
        var sides = new Kind[line.Length];
        var last = first;
        for (var i = 0; i < line.Length; i++)
        {
            if (kinds[i] >= Kind.LeftToRight) last = kinds[i];
            sides[i] = kinds[i] == Kind.Sign ? Kind.Sign : last;
        }
        var before = first;
        for (var i = 0; i < line.Length; i++)
        {
            if (sides[i] == Kind.Sign) sides[i] = sides.Skip(i).FirstOrDefault(side => side != Kind.Sign, first) == before ? before : first;
            levels[i] = sides[i] == Kind.RightToLeft ? kinds[i] == Kind.Digit ? 2 : 1 : first == Kind.RightToLeft ? 2 : 0;
            before = sides[i];
        }
        return levels;
    }

    /// <summary>Sorts the pieces of a line from left to right, as they are shown.</summary>
    public static void Arrange<T>(List<T> pieces, Func<T, int> levelOf)
    {
        for (var level = 2; level > 0; level--)
        {
            var to = 0;
            for (var from = 0; from < pieces.Count; from = ++to)
            {
                while (to < pieces.Count && levelOf(pieces[to]) >= level) to++;
                pieces.Reverse(from, to - from);
            }
        }
    }

    /// <summary>Whether a character is an accent or a joiner, which belongs to the letter before it.</summary>
    public static bool IsCombining(char code) =>
        code is '\u200c' or '\u200d' || char.IsLowSurrogate(code) || char.GetUnicodeCategory(code) == UnicodeCategory.NonSpacingMark;

    private static bool IsRightToLeft(char code) =>
        code is (>= '\u0590' and <= '\u08ff') or (>= '\ufb1d' and <= '\ufdff') or (>= '\ufe70' and <= '\ufefc') && char.IsLetter(code);

    private static Kind KindOf(string line, int at) =>
        IsRightToLeft(line[at]) ? Kind.RightToLeft
        : char.IsLetter(line, at) ? Kind.LeftToRight
        : char.IsDigit(line[at]) || (line[at] is '.' or ',' or ':' or '/' && at > 0 && at + 1 < line.Length
            && char.IsDigit(line[at - 1]) && char.IsDigit(line[at + 1])) ? Kind.Digit : Kind.Sign;
}
