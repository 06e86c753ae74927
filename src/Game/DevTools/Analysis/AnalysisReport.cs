namespace Dornapel.Game.DevTools.Analysis;

/// <summary>All plays of a level as a table that spreadsheets read.</summary>
public static class AnalysisReport
{
    /// <param name="start">When the first play began, in seconds since 1970.</param>
    /// <param name="end">When the last one ended.</param>
    public static string Create(MatchLevelCheckSettings settings, IReadOnlyList<Match3LevelCheckRunReport> plays, long start, long end) =>
        string.Join('\n',
        [
            $"Version;{typeof(AnalysisReport).Assembly.GetName().Version}",
            $"StartTime;{start}",
            $"EndTime;{end}",
            "",
            "Settings",
            "Label;No;Type;TimeScale;Repeat;MaxMoves;",
            FormattableString.Invariant($"{settings.Label.Replace(';', ',')};{settings.LevelNo};{settings.LevelType};{settings.timeScale};")
                + $"{settings.AIautoPlayRepeatAmount};{settings.MaximumMoves};",
            "",
            .. plays.Count == 0 ? ["Nothing To Report"] : plays.Select(play => play.ToString()).Prepend(Match3LevelCheckRunReport.GetResultString()),
            "",
        ]);
}
