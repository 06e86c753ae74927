using Dornapel.Game.DevTools.Analysis;
using Dornapel.Game.DevTools.Checks;
using Dornapel.Platform.Art;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Desktop;

/// <summary>Runs code in the background before it is needed, because its first run is slow.</summary>
internal static class Preloader
{
    private static readonly int[] Levels = [2, 12, 24];

    /// <summary>Reads the figures while the window opens, because the first reading of each kind is slow.</summary>
    public static void ReadFigures() => Task.Run(() => new FiguresCheck().FindFaults(new(AssetFolder.Find())));

    /// <summary>
    /// Draws a picture, because the first drawing is slow. Only the player's first start needs this: later ones load stored pictures.
    /// </summary>
    public static void DrawAPicture() => Task.Run(() =>
    {
        using var gallery = new Gallery(Path.Combine(AssetFolder.Find(), "art"), cacheFolder: null, Log.Silent);
        Snapshot.Of(new Sprite(gallery["shell/LoadingBakery"]) { Size = new(8) }, gallery);
    });

    /// <summary>
    /// Lets a robot play some levels unseen. The runtime compiles each piece of code when it is first used, which would make the player's
    /// first swap stutter.
    /// </summary>
    public static void PlayLevels() => Task.Run(() =>
    {
        var robot = new LevelSimulator(LevelFolder.ReadClips(Log.Silent), Log.Silent);
        var folder = LevelFolder.Open(Log.Silent);
        foreach (var number in Levels)
            if (folder.GetLevel(number) is { } level) robot.PlayOnce(new(level, number), seed: 1);
    });
}
