using System.Globalization;

namespace Dornapel.Game.DevTools.Analysis;

/// <summary>The averages and totals of many plays of one level.</summary>
/// <param name="Level">0 for a level that isn't part of the game.</param>
/// <param name="Moves">The number of moves that the level gives.</param>
/// <param name="MovesLeftOnWin">The average; 0 without a win.</param>
/// <param name="GoalsLeftOnLoss">The average number of things still to be collected.</param>
/// <param name="Stuck">Plays whose board never came to rest, or offered no more moves.</param>
/// <param name="Broken">Plays that ended in an error.</param>
public sealed record LevelSummary(
    int Level, int Moves, int Plays, int Wins, double MovesLeftOnWin, double GoalsLeftOnLoss, int Stuck, int Broken)
{
    public const string Header = "level  moves  plays  wins  win rate  moves left on a win  goals left on a loss  not at rest  errors";

    public static LevelSummary Of(MatchLevelCheckSettings settings, IReadOnlyList<Match3LevelCheckRunReport> plays)
    {
        var results = plays.ToLookup(play => play.PlayResult);
        return new(
            settings.LevelNo, settings.Level.totalMoves, plays.Count, results[PlayResult.Won].Count(),
            results[PlayResult.Won].Select(play => play.MovesLeft).DefaultIfEmpty().Average(),
            results[PlayResult.Lost].Select(play => play.GoalsLeft).DefaultIfEmpty().Average(),
            results[PlayResult.Stuck].Count(), results[PlayResult.Broken].Count());
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"{(Level > 0 ? $"{Level}" : "own"),5}{Moves,7}{Plays,7}{Wins,6}{100.0 * Wins / Plays,8:0.0} %{MovesLeftOnWin,21:0.0}"
        + $"{GoalsLeftOnLoss,22:0.0}{Stuck,13}{Broken,8}");
}
