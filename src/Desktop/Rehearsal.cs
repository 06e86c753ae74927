using Dornapel.Game.DevTools.Analysis;
using Dornapel.Game.DevTools.Checks;
using Dornapel.Platform.Art;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Desktop;

/// <summary>
/// The runtime makes each piece of code ready when it is first used, and a player's first swap would stutter for it. So a robot
/// plays some levels before, unseen and on another thread.
/// </summary>
internal static class Rehearsal
{
    private static readonly int[] Levels = [2, 12, 24];

    /// <summary>The first reading of each sort of figures is the slow one: it is done beside the opening of the window.</summary>
    public static void ReadFigures() => Task.Run(() => new FiguresCheck().FindFaults(new(AssetFolder.Find())));

    /// <summary>So is the first drawing of a picture, which the very first start has to wait for.</summary>
    public static void DrawAPicture() => Task.Run(() =>
    {
        using var gallery = new Gallery(Path.Combine(AssetFolder.Find(), "art"), null, Log.Silent);
        Snapshot.Of(new Sprite(gallery["shell/LoadingBakery"]) { Size = new(8) }, gallery);
    });

    public static void Begin() => Task.Run(() =>
    {
        var robot = new LevelSimulator(LevelFolder.ReadClips(Log.Silent), Log.Silent);
        var folder = LevelFolder.Open(Log.Silent);
        foreach (var number in Levels)
            if (folder.GetLevel(number) is { } level) robot.PlayOnce(new(level, number), seed: 1);
    });
}
