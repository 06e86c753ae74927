using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Play;

/// <summary>Plays moves that are written as text, for commands and tests.</summary>
public static class MoveScript
{
    /// <summary>The maximum time in seconds that a board may take to come to rest.</summary>
    private const double MaxRestTime = 120;

    /// <summary>Plays each move on a board at rest, and waits until it is at rest again.</summary>
    /// <param name="advance">Advances the program by a number of seconds.</param>
    /// <param name="stopsInLast">Whether to return as soon as the last move has started.</param>
    /// <returns>The moves that were not possible, a line each.</returns>
    public static IReadOnlyList<string> Run(MyCandyLevelMaster play, Action<double> advance, string moves, bool stopsInLast = false)
    {
        var refused = new List<string>();
        WaitForRest(play, advance);
        var words = moves.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (var i = 0; i < words.Length; i++)
        {
            var word = words[i];
            var movesBefore = play.Moves.GetMadeMoves;
            if (WrittenMove.Read(word) is not { } move)
            {
                refused.Add($"{word}: this is not a move. Write {WrittenMove.Forms}.");
                continue;
            }
            var hasUsedBooster = Start(play, move);
            if (stopsInLast && i == words.Length - 1) break;
            WaitForRest(play, advance);
            if (!hasUsedBooster && play.Moves.GetMadeMoves == movesBefore) refused.Add($"{word}: the board refused it.");
        }
        return refused;
    }

    /// <summary>Advances the clock until nothing moves, and the player can act or the level is over.</summary>
    private static void WaitForRest(MyCandyLevelMaster play, Action<double> advance)
    {
        var end = play.Level.Clock.Now + MaxRestTime;
        // Runs what is due now, which may set the board in motion.
        advance(0);
        while (IsBusy() && play.Level.Clock.Now < end) advance(Clock.Frame);

        bool IsBusy() => !play.Level.IsSettled || play.Level.InputLocks.Any
            || (play.Moves.GetRemainingMoves <= 0 && !play.Level.IsOver);
    }

    /// <summary>
    /// Starts a move. Returns true if it used a booster. If the board accepts a swap or a tap, the number of moves made rises later.
    /// </summary>
    private static bool Start(MyCandyLevelMaster play, WrittenMove move)
    {
        if (move.Booster != Match3BoosterType.None) return play.Boosters.InLevel.UseOn(move.Booster, move.From);
        if (move.To is { } to) play.Level.Controls.OnSwap(move.From, to - move.From);
        else play.Level.Controls.OnDoubleClick(move.From);
        return false;
    }
}
