using Dornapel.Game;
using Dornapel.Game.DevTools.Analysis;
using Dornapel.Game.DevTools.Checks;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Desktop;

/// <summary>
/// The runtime makes each piece of code ready when it is first used, and a player's first swap would stutter for it. So a robot
/// plays some levels before, unseen and on another thread.
/// </summary>
internal static class Rehearsal
{
    private static readonly int[] Levels = [2, 12, 24];

    /// <summary>The first time is the slow one: beside the opening of the window, all figures are read and a game in memory starts.</summary>
    public static void Start(StartOptions options)
    {
        Task.Run(() => new FiguresCheck().FindFaults(new(AssetFolder.Find())));
        Task.Run(Preferences.WarmUp);
        // With no core to spare it would only be in the way.
        if (Environment.ProcessorCount < 4) return;
        Task.Run(() =>
        {
            using var session = new Session(options.ForGame() with { Log = Log.Silent, Open = null, IsUnattended = true });
            session.Start(Features.All());
            session.Stage.Rehearse();
        });
    }

    public static void Begin() => Task.Run(() =>
    {
        var robot = new Match3LevelAnalysisManager(LevelFolder.ReadClips(Log.Silent), Log.Silent);
        var folder = LevelFolder.Open(Log.Silent);
        foreach (var number in Levels)
            if (folder.GetLevel(number) is { } level) robot.PlayOnce(new(level, number), seed: 1);
    });
}
