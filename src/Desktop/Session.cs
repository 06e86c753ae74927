/*
 * Builds the parts of one run in the order in which they depend on each other: the game first,
 * then the stage on its clocks, the input on the stage, and the app on all three. The constructor
 * then opens just one thing: a small scene, a level, or the full set of features. Dispose takes
 * the parts down again, with the game last because the stage runs on its clocks.
 */
using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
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

    public GameApp App { get; }

    public Mixer Mixer => App.Audio.Mixer;

    public SoundLibrary Sounds => App.Audio.Sounds;

    public InputRouter Input { get; }

    /// <summary>The level that the start options opened.</summary>
    public MyCandyLevelMaster? Play { get; }

    /// <param name="heard">Told the name of each sound that begins.</param>
    public Session(GameOptions game, StartOptions options, Action<string>? heard = null)
    {
        var assets = AssetFolder.Find();
        Game = new GameRoot(game);
        var gallery = new Gallery(Path.Combine(assets, "art"), game.Data?.PathOf("pictures"), options.Log);
        Stage = new Stage(Game.Clocks, gallery, new Lettering(Path.Combine(assets, "font/Sugar-Bold.ttf")))
        {
            Log = options.Log,
            Texts = new(File.ReadAllText(Path.Combine(assets, "texts/English.json")), options.Log),
        };
        Input = new InputRouter(Stage);
        App = new GameApp(new Ui(Game, Stage, Input), new(assets));
        // Subscribed before anything opens, so that sounds from the opening are heard too.
        if (heard is not null) App.Audio.Played += heard;
        // A scene wins over a level if both are given. Play stays null except in the level branch.
        if (options.Scene is { } scene) scene.Open(Stage, Input);
        else if (options.Level is { } level) Play = Open(level, options);
        else foreach (var feature in Features.All()) App.Plug(feature);
    }

    private MyCandyLevelMaster Open(string level, StartOptions options)
    {
        var play = new MyCandyLevelMaster(LevelFolder.Read(level, options.Log), options.Seed, Game.Clocks.Game, LevelFolder.ReadClips(options.Log), options.Log);
        // A level given as "12" gets the number 12; one given as a file name doesn't parse and
        // gets 0.
        App.Ui.SceneLayer.Add(new PlayScreen(App.Ui, play, int.TryParse(level, out var number) ? number : 0, App.Bursts));
        new Match3SoundController(App.Audio, Game.Clocks.Real).Listen(play);
        // Comes last, so that the screen and the sound controller are already attached when play
        // begins.
        play.State.PlayLevel();
        return play;
    }

    public void Dispose()
    {
        Play?.Dispose();
        Stage.Dispose();
        Stage.Lettering.Dispose();
        Stage.Gallery.Dispose();
        Game.Dispose();
    }
}
