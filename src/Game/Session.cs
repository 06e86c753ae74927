using Dornapel.Game.App;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Storage;

namespace Dornapel.Game;

/// <summary>One run of the game with its screen and sound. It works the same with a window and without.</summary>
public sealed class Session : IDisposable
{
    public GameRoot Game { get; }

    public Stage Stage { get; }

    public GameApp App { get; }

    public Mixer Mixer => App.Audio.Mixer;

    public SoundLibrary Sounds => App.Audio.Sounds;

    public InputRouter Input { get; }

    /// <summary>Creates an empty stage. Call <c>Start</c> or <c>Open</c> to fill it.</summary>
    public Session(GameOptions options)
    {
        var assets = AssetFolder.Find();
        Game = new GameRoot(options);
        var gallery = new Gallery(Path.Combine(assets, "art"), options.Data?.PathOf("pictures"), options.Log);
        Stage = new Stage(Game.Clocks, gallery, ReadLettering())
        {
            Log = options.Log,
            Texts = new(new AssetFiles(assets).ReadIfThere("texts/English.json") ?? "", options.Log),
            IsUnattended = options.IsUnattended,
        };
        Input = new InputRouter(Stage);
        App = new GameApp(new Ui(Game, Stage, Input), new(assets));
    }

    public static Lettering ReadLettering() => new(Path.Combine(AssetFolder.Find(), "font/Sugar-Bold.ttf"));

    /// <summary>Starts the whole game with these features.</summary>
    /// <param name="skipsFirstLevel">Whether a new player starts at home instead of in the first level, and so risks no life.</param>
    public void Start(IEnumerable<IFeature> features, bool skipsFirstLevel = false)
    {
        foreach (var feature in features) App.Plug(feature);
        StartSceneController.LoadNext(App, skipsFirstLevel);
        // Shows the data folder's messages to the player: those from before the start, and all later ones.
        if (Game.Options.Data is not { } data) return;
        if (data.Messages.Count > 0) Tell(data.Messages);
        data.MessageAdded += TellSoon;
        App.Life.AtEnd(() => data.MessageAdded -= TellSoon);

        void TellSoon(FolderMessage message) => Game.Clocks.Real.After(0, () => Tell([message]));

        void Tell(IEnumerable<FolderMessage> messages) => App.Ui.Open(new Notice(App.Ui, Stage.Texts["Notice/Title"],
            string.Join("\n\n", messages.Select(message => Stage.Texts[message.Sentence, ("0", message.Value)]))));
    }

    /// <summary>Opens one level instead of the whole game. Playing it costs nothing and pays nothing.</summary>
    /// <param name="number">0 for a level that isn't part of the game.</param>
    public void Open(CandyLevelData level, int number, ulong seed)
    {
        var road = App.Plug(new LevelRoadFeature()).Road;
        road.Open(App.Levels.LoadInPlaceOfGame(level, number, seed));
    }

    public void Dispose()
    {
        App.Ending.Raise();
        Stage.Dispose();
        Stage.Lettering.Dispose();
        Stage.Gallery.Dispose();
        Game.Dispose();
    }
}
