using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Storage;

namespace Dornapel.Desktop;

/// <summary>One run of the game, put together with what shows it and lets it be heard. It goes the same way with a window and without.</summary>
internal sealed class Session : IDisposable
{
    public GameRoot Game { get; }

    public Stage Stage { get; }

    public Mixer Mixer { get; }

    public SoundLibrary Sounds { get; }

    public InputRouter Input { get; }

    /// <param name="scene">Shown in the place of the game.</param>
    public Session(GameOptions options, SmallScene? scene)
    {
        var assets = AssetFolder.Find();
        Game = new GameRoot(options);
        var gallery = new Gallery(Path.Combine(assets, "art"), options.Data?.PathOf("pictures"), options.Log);
        Stage = new Stage(Game.Clocks, gallery, new Lettering(Path.Combine(assets, "font/Sugar-Bold.ttf")));
        Mixer = new Mixer(Game.Clocks.Real);
        Sounds = new SoundLibrary(Path.Combine(assets, "sounds"), options.Log);
        Input = new InputRouter(Stage);
        if (scene is null) Stage.Root.Add(new TitleScreen(Stage));
        else scene.Open(Stage, Input);
    }

    public void Dispose()
    {
        Stage.Dispose();
        Stage.Lettering.Dispose();
        Stage.Gallery.Dispose();
        Game.Dispose();
    }
}
