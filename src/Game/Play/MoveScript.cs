using System.Globalization;
using System.Text.RegularExpressions;
using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Play;

/// <summary>
/// Moves as text, to play a level from a command or a test: "3,4-4,4" swaps two squares, "2,2" taps one, "mallet@3,4" uses a
/// booster there.
/// </summary>
public static partial class MoveScript
{
    private static readonly Dictionary<string, Match3BoosterType> Tools = new()
    {
        ["mallet"] = Match3BoosterType.TapBreaker,
        ["glove"] = Match3BoosterType.PowerGlove,
        ["pins"] = Match3BoosterType.CrossCutter,
        ["gas"] = Match3BoosterType.GasBurst,
    };

    /// <summary>The longest that a board may take to come to rest.</summary>
    private const double Patience = 120;

    /// <summary>Plays each move on a board at rest, and lets it come to rest again.</summary>
    /// <param name="stopsInLast">Comes back when the last move has only begun.</param>
    /// <returns>What was not possible, a line each.</returns>
    public static IReadOnlyList<string> Run(MyCandyLevelMaster play, Clock clock, string moves, bool stopsInLast = false)
    {
        var refused = new List<string>();
        Rest(play, clock);
        var words = moves.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (var i = 0; i < words.Length; i++)
        {
            var (word, made) = (words[i], play.Moves.Made);
            if (Move().Match(word) is not { Success: true } match)
            {
                refused.Add($"{word}: this is no move. Write 3,4-4,4 to swap, 2,2 to tap, {string.Join(", ", Tools.Keys.Select(tool => $"{tool}@2,2"))} to use a booster.");
                continue;
            }
            var acts = Start(play, match);
            if (stopsInLast && i == words.Length - 1) break;
            Rest(play, clock);
            if (!acts && play.Moves.Made == made) refused.Add($"{word}: the board refused it.");
        }
        return refused;
    }

    /// <summary>Runs the clock until nothing moves and the player may act.</summary>
    public static void Rest(MyCandyLevelMaster play, Clock clock)
    {
        var end = clock.Now + Patience;
        clock.Advance(0);
        while ((!play.Level.IsSettled || play.Level.InputLocks.Any) && clock.Now < end) clock.Advance(Clock.Frame);
    }

    /// <summary>True when a booster was used; whether a swap or a tap was a move shows only later, by the moves made.</summary>
    private static bool Start(MyCandyLevelMaster play, Match match)
    {
        var from = Read(match.Groups["from"].Value);
        if (match.Groups["tool"] is { Success: true } tool) return play.Boosters.InLevel.UseOn(Tools[tool.Value], from);
        if (match.Groups["to"] is { Success: true } to) play.Level.Controls.OnSwap(from, Read(to.Value) - from);
        else play.Level.Controls.OnDoubleClick(from);
        return false;
    }

    private static MyBoardItemSquarePosition Read(string square)
    {
        var comma = square.IndexOf(',');
        return new(int.Parse(square.AsSpan(0, comma), CultureInfo.InvariantCulture), int.Parse(square.AsSpan(comma + 1), CultureInfo.InvariantCulture));
    }

    [GeneratedRegex(@"^((?<tool>mallet|glove|pins|gas)@(?<from>\d{1,2},\d{1,2})|(?<from>\d{1,2},\d{1,2})(-(?<to>\d{1,2},\d{1,2}))?)$")]
    private static partial Regex Move();
}
