using Dornapel.Game.PlayerData;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Analysis;

/// <summary>All plays of a level as a table that spreadsheets read.</summary>
public static class AnalysisReport
{
    /// <param name="end">The time at which the last play ended, in seconds since 1970.</param>
    /// <param name="isForced">Whether the run was ended early.</param>
    public static string FileOf(MatchLevelCheckSettings settings, long end, bool isForced) => $"{settings.CreatedreportFolder}/"
        + ToolFolder.Clean($"{settings.LevelType}-{settings.LevelNo}-{settings.Label}-{end}{(isForced ? "_forced" : "")}.csv");

    /// <param name="start">The time at which the first play began, in seconds since 1970.</param>
    /// <param name="end">The time at which the last play ended.</param>
    public static string Create(MatchLevelCheckSettings settings, IReadOnlyList<Match3LevelCheckRunReport> plays, long start, long end)
    {
        var header = Match3LevelCheckRunReport.GetResultString();
        return string.Join('\n',
        [
            $"Version;{GameUtilities.Version}",
            $"StartTime;{start}",
            $"EndTime;{end}",
            "",
            "Settings",
            MatchLevelCheckSettings.GetHeader(),
            $"{settings}",
            "",
            .. plays.Count == 0 ? ["Nothing To Report"] : plays.Select(play => play.ToString()).Prepend(header),
            "",
        ]);
    }
}
