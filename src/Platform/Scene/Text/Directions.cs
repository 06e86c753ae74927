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
    /// Returns the level of nesting for each character: 1 runs from right to left, 0 and 2 from left to right. Returns null if the whole
    /// line runs from left to right.
    /// </summary>
    public static int[]? Levels(string line)
    {
        if (!line.Any(IsRightToLeft)) return null;
        var kinds = new Kind[line.Length];
        for (var i = 0; i < line.Length; i++) kinds[i] = i > 0 && IsCombining(line[i]) ? kinds[i - 1] : KindOf(line, i);
        var lineSide = Array.Find(kinds, IsLetter);
        // A number belongs to the letters before it. The next loop decides about signs.
        var sides = new Kind[line.Length];
        var lastSide = lineSide;
        for (var i = 0; i < line.Length; i++)
        {
            if (IsLetter(kinds[i])) lastSide = kinds[i];
            sides[i] = kinds[i] == Kind.Sign ? Kind.Sign : lastSide;
        }

        // A sign follows its neighbours if these agree, and otherwise the line.
        var levels = new int[line.Length];
        var sideBefore = lineSide;
        for (var i = 0; i < line.Length; i++)
        {
            if (sides[i] == Kind.Sign)
            {
                var sideAfter = sides.Skip(i).FirstOrDefault(side => side != Kind.Sign, lineSide);
                sides[i] = sideAfter == sideBefore ? sideBefore : lineSide;
            }
            levels[i] = LevelOf(kinds[i], sides[i], lineSide);
            sideBefore = sides[i];
        }
        return levels;
    }

    /// <summary>Sorts the pieces of a line from left to right, as they are shown.</summary>
    public static void Arrange<T>(List<T> pieces, Func<T, int> levelOf)
    {
        // Reverses every stretch that runs against its surroundings, the innermost ones first.
        for (var level = 2; level > 0; level--)
        {
            var from = 0;
            while (from < pieces.Count)
            {
                var to = from;
                while (to < pieces.Count && levelOf(pieces[to]) >= level) to++;
                pieces.Reverse(from, to - from);
                from = to + 1;
            }
        }
    }

    /// <summary>Whether a character belongs to the one before it: an accent, a joiner, or the second half of a surrogate pair.</summary>
    public static bool IsCombining(char code) =>
        code is '\u200c' or '\u200d' || char.IsLowSurrogate(code) || char.GetUnicodeCategory(code) == UnicodeCategory.NonSpacingMark;

    private static bool IsRightToLeft(char code) => char.IsLetter(code)
        && code is (>= '\u0590' and <= '\u08ff') or (>= '\ufb1d' and <= '\ufdff') or (>= '\ufe70' and <= '\ufefc');

    private static bool IsLetter(Kind kind) => kind is Kind.LeftToRight or Kind.RightToLeft;

    private static int LevelOf(Kind kind, Kind side, Kind lineSide)
    {
        if (side == Kind.RightToLeft) return kind == Kind.Digit ? 2 : 1;
        return lineSide == Kind.RightToLeft ? 2 : 0;
    }

    private static Kind KindOf(string line, int at)
    {
        if (IsRightToLeft(line[at])) return Kind.RightToLeft;
        if (char.IsLetter(line, at)) return Kind.LeftToRight;
        return char.IsDigit(line[at]) || IsWithinNumber(line, at) ? Kind.Digit : Kind.Sign;
    }

    /// <summary>Whether a character separates two digits, as in 1,000 or 12:30.</summary>
    private static bool IsWithinNumber(string line, int at) =>
        line[at] is '.' or ',' or ':' or '/'
        && at > 0 && at + 1 < line.Length && char.IsDigit(line[at - 1]) && char.IsDigit(line[at + 1]);
}
