using System.Globalization;
using System.Text.RegularExpressions;
using Dornapel.Game.Board;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Play;

/// <summary>
/// Moves as text, to play a level from a command or a test: "3,4-4,4" swaps two squares, "2,2" taps one, "mallet@3,4" uses a
/// booster there.
/// </summary>
public static partial class MoveScript
{
    /// <summary>The longest that a board may take to come to rest.</summary>
    private const double Patience = 120;

    /// <summary>Plays each move on a board at rest, and lets it come to rest again.</summary>
    /// <returns>What was not possible, a line each.</returns>
    public static IReadOnlyList<string> Run(MyCandyLevelMaster play, Clock clock, string moves)
    {
        var refused = new List<string>();
        Rest(play, clock);
        foreach (var word in moves.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var made = play.Moves.Made;
            if (!Start(play, word)) refused.Add($"{word}: this is no move. Write 3,4-4,4 to swap, 2,2 to tap.");
            Rest(play, clock);
            if (refused.Count == 0 && play.Moves.Made == made) refused.Add($"{word}: the board refused it.");
        }
        return refused;
    }

    /// <summary>Runs the clock until nothing moves.</summary>
    public static void Rest(MyCandyLevelMaster play, Clock clock)
    {
        var end = clock.Now + Patience;
        clock.Advance(0);
        while (!play.Level.IsAtRest && clock.Now < end) clock.Advance(Clock.Frame);
    }

    private static bool Start(MyCandyLevelMaster play, string word)
    {
        var match = Move().Match(word);
        if (!match.Success) return false;
        var from = Read(match.Groups["from"].Value);
        if (match.Groups["to"] is { Success: true } to) play.Level.Controls.OnSwap(from, Read(to.Value) - from);
        else play.Level.Controls.OnDoubleClick(from);
        return true;
    }

    private static MyBoardItemSquarePosition Read(string square)
    {
        var comma = square.IndexOf(',');
        return new(int.Parse(square.AsSpan(0, comma), CultureInfo.InvariantCulture), int.Parse(square.AsSpan(comma + 1), CultureInfo.InvariantCulture));
    }

    [GeneratedRegex(@"^(?<from>\d{1,2},\d{1,2})(-(?<to>\d{1,2},\d{1,2}))?$")]
    private static partial Regex Move();
}
