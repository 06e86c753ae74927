using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Play;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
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

    public AudioController Audio { get; }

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
            Texts = new(File.ReadAllText(Path.Combine(assets, "texts/English.json")), options.Log),
        };
        Mixer = new Mixer(Game.Clocks.Real);
        Sounds = new SoundLibrary(Path.Combine(assets, "sounds"), options.Log);
        Audio = new AudioController(Mixer, Sounds, Game.SPrefs, Game.Clocks.Real);
        if (heard is not null) Audio.Played += heard;
        Stage.Sounded += Audio.Play;
        Input = new InputRouter(Stage);
        if (options.Scene is { } scene) scene.Open(Stage, Input);
        else if (options.Level is { } level) Play = Open(level, options);
        else Stage.Root.Add(new LevelRun(Stage, Game, new PlayerLevels(Game, LevelFolder.Open(options.Log), LevelFolder.ReadClips(options.Log)), Audio, ReadBursts(options.Log))).Start();
    }

    private MyCandyLevelMaster Open(string level, StartOptions options)
    {
        var play = new MyCandyLevelMaster(LevelFolder.Read(level, options.Log), options.Seed, Game.Clocks.Game, LevelFolder.ReadClips(options.Log), options.Log);
        Stage.Root.Add(new PlayScreen(Stage, play, int.TryParse(level, out var number) ? number : 0, ReadBursts(options.Log)));
        new Match3SoundController(Audio, Game.Clocks.Real).Listen(play);
        play.State.PlayLevel();
        return play;
    }

    private static BurstLibrary ReadBursts(Log log) => new(File.ReadAllText(Path.Combine(AssetFolder.Find(), "bursts.json")), log);

    public void Dispose()
    {
        Play?.Dispose();
        Stage.Dispose();
        Stage.Lettering.Dispose();
        Stage.Gallery.Dispose();
        Game.Dispose();
    }
}
