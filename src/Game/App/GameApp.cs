using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>
/// What a feature is plugged into: the ground floor, the screens' shared pieces, the services and the sockets. It knows no feature.
/// </summary>
public sealed class GameApp
{
    public GameRoot Game => Ui.Game;

    public Ui Ui { get; }

    public AssetFiles Assets { get; }

    public AudioController Audio { get; }

    public AdsMaster Ads { get; }

    public Analytics Analytics { get; }

    public PlayerSettings Settings => field ??= new(Game, Audio);

    public SettingPanelLinks Links => field ??= new(Ui);

    public BurstLibrary Bursts { get; }

    public PlayerLevels Levels { get; }

    public CurrentScene Scene { get; } = new();

    public SceneController SceneController { get; }

    public LevelSceneController Home { get; }

    public ShortcutsManager Shortcuts { get; }

    /// <summary>Asked when the player closes the window. What he would lose by it says no, and asks him first.</summary>
    public Func<bool> MayClose { get; set; } = () => true;

    /// <summary>The player has asked to quit. Whoever runs the game ends it.</summary>
    public Signal QuitWanted { get; }

    /// <summary>This run is about to end, and all of it still stands.</summary>
    public Signal Ending => field ??= new(Game.Log);

    /// <summary>Whoever runs the game ends this run and begins another. See <see cref="Restart"/>.</summary>
    public bool IsRestartWanted { get; private set; }

    public Sockets Sockets { get; } = new();

    /// <summary>Tells the level listeners how the player's levels go.</summary>
    public InGameEventsHandler InGameEventsHandler { get; }

    public Doors Doors { get; } = new();

    /// <summary>Lasts as long as the game runs.</summary>
    public Life Life => Ui.Stage.Root.Life;

    private readonly List<IFeature> features = [];
    private readonly List<(Type Wanted, string By)> missed = [];
    private IFeature? starting;

    public GameApp(Ui ui, AssetFiles assets)
    {
        Ui = ui;
        Assets = assets;
        var log = Game.Log;
        var clock = Game.Clocks.Real;
        var sounds = new SoundLibrary(assets.PathOf("sounds"), log);
        Audio = new(new Mixer(clock), sounds, Game.SPrefs, clock) { Plan = new(() => Game.Calendar.Now.ToLocalTime()) };
        ui.Stage.Sounded += Audio.Play;
        Analytics = new(Game);
        Ads = new(ui, Analytics);
        Bursts = new(assets.Read("bursts.json"), log);
        Levels = new(Game, new LoadLevelFromScriptable(name => assets.ReadIfThere($"levels/{name}"), log), ClipLibrary.Load(assets, log));
        InGameEventsHandler = new(Game, Levels, Sockets.LevelListeners);
        QuitWanted = new(log, nameof(QuitWanted));
        SceneController = new(this);
        SceneController.Entered.Listen(kind =>
        {
            if (kind == MyScenes.LevelScene) InGameEventsHandler.EndAbandonedLevel();
        });
        Home = new(this);
        Shortcuts = new(this);
    }

    /// <summary>Starts the whole game anew, so that every feature reads the save that lies ready from the beginning.</summary>
    public void Restart()
    {
        IsRestartWanted = true;
        QuitWanted.Raise();
    }

    /// <summary>Opens a door for the player, and says so when nothing lies behind it.</summary>
    public void Enter(Door door) => Try($"The door {door}", () =>
    {
        if (!Doors.Open(door)) Ui.Toast("Home/Soon");
    });

    /// <summary>Runs what a feature has plugged in. False when it has failed, which is logged and costs nobody else.</summary>
    public bool Try(string what, Action run) => Try(what, () =>
    {
        run();
        return true;
    });

    /// <summary>Asks what a feature has plugged in. A failure is logged and costs nobody else.</summary>
    public T? Try<T>(string what, Func<T> ask, T? otherwise = default)
    {
        try
        {
            return ask();
        }
        catch (Exception e)
        {
            Game.Log.Error(what.EndsWith(" Error", StringComparison.Ordinal) ? what : $"{what} failed", e);
            return otherwise;
        }
    }

    /// <summary>A feature that fails here is left out; the others run.</summary>
    public T Plug<T>(T feature) where T : IFeature
    {
        var name = feature.GetType().Name;
        foreach (var (_, by) in missed.Where(missing => missing.Wanted.IsInstanceOfType(feature)))
            Game.Log.Error($"{by} goes without {name}, which starts after it: {name} belongs further up in the list of features");
        starting = feature;
        try
        {
            feature.PlugInto(this);
            features.Add(feature);
        }
        catch (Exception e)
        {
            Game.Log.Error($"{name} could not start", e);
        }
        starting = null;
        return feature;
    }

    /// <summary>A feature of an earlier room, for one that builds on it. Null when the game runs without it.</summary>
    public T? Find<T>() where T : class, IFeature
    {
        var found = features.OfType<T>().FirstOrDefault();
        // Who asks while he starts has settled by the answer how he runs.
        if (found is null && starting is not null) missed.Add((typeof(T), starting.GetType().Name));
        return found;
    }
}
