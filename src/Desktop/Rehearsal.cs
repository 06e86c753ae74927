using Dornapel.Game.DevTools.Analysis;
using Dornapel.Platform.Logging;

namespace Dornapel.Desktop;

/// <summary>
/// The runtime makes each piece of code ready when it is first used, and a player's first swap would stutter for it. So a robot
/// plays some levels before, unseen and on another thread.
/// </summary>
internal static class Rehearsal
{
    private static readonly int[] Levels = [2, 12, 24];

    public static void Begin() => Task.Run(() =>
    {
        var robot = new Match3LevelAnalysisManager(LevelFolder.ReadClips(Log.Silent), Log.Silent);
        var folder = LevelFolder.Open(Log.Silent);
        foreach (var number in Levels)
            if (folder.GetLevel(number) is { } level) robot.PlayOnce(new(level, number), seed: 1);
    });
}
