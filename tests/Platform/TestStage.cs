using Dornapel.Game;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;
using SkiaSharp;

namespace Dornapel.Tests.Platform;

/// <summary>A stage with the game's pictures and letters, drawn at a quarter of its size.</summary>
internal sealed class TestStage : IDisposable
{
    public static readonly string Assets = AssetFolder.Find();

    public List<string> Log { get; } = [];

    public Clocks Clocks { get; }

    public Stage Stage { get; }

    public Node Root => Stage.Root;

    public BurstLibrary Bursts => new(File.ReadAllText(Path.Combine(Assets, "bursts.json")), new Log((_, line) => Log.Add(line)));

    /// <param name="isUnattended">No pictures are made ahead, which is much quicker for a test that draws nothing.</param>
    public TestStage(string? art = null, string? cache = null, Clocks? clocks = null, bool isUnattended = false)
    {
        Clocks = clocks ?? new();
        var gallery = new Gallery(art ?? Path.Combine(Assets, "art"), cache, new Log((_, line) => Log.Add(line)));
        Stage = new Stage(Clocks, gallery, new Lettering(Path.Combine(Assets, "font", "Sugar-Bold.ttf")))
        {
            IsUnattended = isUnattended,
            Log = new((level, line) =>
            {
                if (level >= LogLevel.Warning) Log.Add(line);
            }),
            Texts = new(File.ReadAllText(Path.Combine(Assets, "texts", "English.json")), new Log((_, line) => Log.Add(line))),
        };
    }

    /// <summary>The services that screens get, with a new player.</summary>
    public Ui NewUi(InputRouter? input = null)
    {
        var game = new GameRoot(new() { Clocks = Clocks, Log = Stage.Log });
        Root.Life.Own(game);
        return new(game, Stage, input ?? new(Stage));
    }

    public SKBitmap Draw()
    {
        using var image = Snapshot.Take(Stage, 270, 480);
        return SKBitmap.FromImage(image);
    }

    public void Dispose()
    {
        Stage.Dispose();
        Stage.Gallery.Dispose();
        Stage.Lettering.Dispose();
    }
}
