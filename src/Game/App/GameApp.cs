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
/// Everything that a feature can use: the game's root, the shared parts of the interface, the services and the sockets. It knows no
/// feature.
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

    /// <summary>Called when the player closes the window. Returns false if they would lose something and are asked first.</summary>
    public Func<bool> MayClose { get; set; } = () => true;

    /// <summary>Raised when this run must end, for example because the player quits. The code that runs the game then ends it.</summary>
    public Signal QuitWanted { get; }

    /// <summary>This run is about to end, but everything still works.</summary>
    public Signal Ending => field ??= new(Game.Log);

    /// <summary>Whether a new run must start after this one. See <see cref="Restart"/>.</summary>
    public bool IsRestartWanted { get; private set; }

    public Sockets Sockets { get; } = new();

    /// <summary>Calls the level listeners when a level starts or ends.</summary>
    public InGameEventsHandler InGameEventsHandler { get; }

    public Doors Doors { get; } = new();

    /// <summary>The life that ends with the game.</summary>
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
        Audio = new(new Mixer(clock), sounds, Game.SPrefs, clock) { Plan = new MusicPlan(() => Game.Calendar.Now.ToLocalTime()) };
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

    /// <summary>Restarts the whole game, so that every feature reads the new save from the start.</summary>
    public void Restart()
    {
        IsRestartWanted = true;
        QuitWanted.Raise();
    }

    /// <summary>Opens a door for the player, or tells them that it isn't available yet.</summary>
    public void Enter(Door door) => Try($"The door {door}", () =>
    {
        if (!Doors.Open(door)) Ui.Toast("Home/Soon");
    });

    /// <summary>Calls a feature's code. Logs an exception and returns false, so that other features aren't affected.</summary>
    public bool Try(string what, Action run) => Try(what, () =>
    {
        run();
        return true;
    });

    /// <summary>Calls a feature's code and returns its result. An exception is logged, and gives <paramref name="otherwise"/>.</summary>
    public T? Try<T>(string what, Func<T> ask, T? otherwise = default)
    {
        try
        {
            return ask();
        }
        catch (Exception e)
        {
            // Some callers pass a whole message, which ends in "Error", instead of a name.
            Game.Log.Error(what.EndsWith(" Error", StringComparison.Ordinal) ? what : $"{what} failed", e);
            return otherwise;
        }
    }

    /// <summary>Starts a feature. If it throws, the game runs without it.</summary>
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

    /// <summary>Returns a feature that another one builds on, or null if the game runs without it.</summary>
    public T? Find<T>() where T : class, IFeature
    {
        var found = features.OfType<T>().FirstOrDefault();
        // A feature that asks while it starts relies on this answer from then on. So if the wanted feature starts later, that is an error.
        if (found is null && starting is not null) missed.Add((typeof(T), starting.GetType().Name));
        return found;
    }
}
