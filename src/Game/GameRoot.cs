using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Game;

/// <summary>The services that every room of the game uses, created in the order in which they need each other.</summary>
public sealed class GameRoot : IDisposable
{
    public GameOptions Options { get; }
    public Log Log { get; }
    public Clocks Clocks { get; }
    public Vexo_ServerTimeCheckController Calendar { get; }
    public Timestamp Timestamp { get; }
    public Globalvariables Globalvariables { get; } = new();
    public GameConfigManager GameConfigManager { get; }
    public Figures Figures { get; }
    public RemoteConfiguration RemoteConfiguration { get; }
    public Vexo_GameDelegates Vexo_GameDelegates { get; }
    public GameDelegates GameDelegates { get; }
    public Cloud Cloud { get; }
    public InternetConnection InternetConnection { get; }
    public CloudInit CloudInit { get; }

    /// <summary>The store without encryption, for values that are neither secret nor worth anything.</summary>
    public Preferences Preferences { get; }

    public SPrefs SPrefs { get; }
    public SaveUserDataScript CloudSave { get; }
    public Timers Timers { get; }
    public Days Days { get; }
    public CurrencyBalance CurrencyBalance { get; }
    public MyDB MyDB { get; }
    public PaidDeeds PaidDeeds { get; }
    public Rewards Rewards { get; }
    public HeartRefillTimer HeartRefillTimer { get; }
    public LumoLocalDataStorage LocalDataStorage { get; }
    public TutorialManager TutorialManager { get; }
    public GameUtilities GameUtilities { get; }

    /// <summary>See <see cref="Pause"/>.</summary>
    public Signal Paused { get; }

    /// <summary>Raised when the player minimises the window, rather than just switching to another.</summary>
    public Signal Minimised { get; }

    /// <summary>Raised when the player returns to the window.</summary>
    public Signal Resumed { get; }

    private readonly Dictionary<string, Dice> dice = [];

    public GameRoot(GameOptions? options = null)
    {
        options ??= new();
        Options = options;
        Log = options.Log;
        Paused = new(Log, nameof(Paused));
        Minimised = new(Log, nameof(Minimised));
        Resumed = new(Log, nameof(Resumed));
        Clocks = options.Clocks ?? new();

        GameConfigManager = new(options.ReadData("settings.json"), Log);
        var timeServer = options.TimeServer;
        if (timeServer is null && options.CloudHost is { IsRemote: true }) timeServer = GetTimeFromServer;
        if (options.IsTester && GameConfigManager.GetBoolConfiguration("IsDeviceTimer", false)) timeServer = null;
        Calendar = new(options.DeviceTime ?? (() => GameOptions.FirstDayOfTests.AddSeconds(Clocks.Real.Now)), Clocks.Real, timeServer);
        Timestamp = new(Calendar);

        Figures = new(options.ReadData, Log);
        Vexo_GameDelegates = new(Log);
        GameDelegates = new(Vexo_GameDelegates, Log);

        var host = options.CloudHost ?? new LocalHost(log: Log) { Now = () => Calendar.Now };
        Cloud = new(host, Clocks, Log, new(options.Data, options.AccountKey), options.StaffKey);
        InternetConnection = new(Cloud);
        CloudInit = new(options.StartCloud, InternetConnection, Vexo_GameDelegates, Clocks.Real, Log);

        Preferences = options.Data is { } folder ? new(folder, "player") : new();
        SPrefs = new(Preferences, options.StoreKeys, Log);
        CurrencyBalance = new(Preferences);
        CloudSave = new(
            SPrefs, Cloud, Log, furthestLevel: GameConfigManager.LastLevel + 1,
            now: () => Calendar.IsCheckedServerTime ? Calendar.Now : null);
        // If a save is waiting to replace this one, it is swapped in now. It gets no free boosters.
        CloudSave.Swap.SwapIn(begin: () => FirstRun.Begin(SPrefs, CurrencyBalance, freeBoosters: 0, Calendar.Now));

        RemoteConfiguration = new(options.ReadData, GameConfigManager, options.IsTester, Preferences, Log);
        Globalvariables.DiscountValue = RemoteConfiguration.DiscountValue;
        RemoteConfiguration.Changed.Listen(() => Globalvariables.DiscountValue = RemoteConfiguration.DiscountValue);

        Timers = new(SPrefs, Calendar, Clocks.Real, Log);
        Days = new(SPrefs, Calendar, Clocks.Real, Log);
        MyDB = new(SPrefs, Timers, Calendar, CurrencyBalance, Globalvariables, Vexo_GameDelegates, Log);
        PaidDeeds = new(SPrefs, CloudSave.UserData, Days, Timers);
        Rewards = new(MyDB, SPrefs, PaidDeeds, Vexo_GameDelegates);
        HeartRefillTimer = new(MyDB, SPrefs, Timers, Calendar, GameConfigManager, Globalvariables, Log);
        LocalDataStorage = new(SPrefs);
        TutorialManager = new(LocalDataStorage);
        GameUtilities = new(SPrefs, Calendar, InternetConnection, CloudInit, Vexo_GameDelegates, options);

        FirstRun.Begin(SPrefs, CurrencyBalance, Globalvariables.FreeBoosterAmount, Calendar.Now);
        MyDB.CheckForGlobalTest(options.IsTester && GameConfigManager.GetBoolConfiguration("IsGlobalTestMode", false));
        Timers.StoreTime();
        Calendar.FetchServerTime();
        Cloud.OnlineChanged += Calendar.FetchServerTime;
        CloudInit.Init();
    }

    /// <summary>
    /// Returns the dice for one purpose. They are created once in a run, and the dice for other purposes don't influence them.
    /// </summary>
    public Dice DiceFor(string purpose)
    {
        if (!dice.TryGetValue(purpose, out var known))
        {
            known = new(Options.Seed, purpose);
            dice[purpose] = known;
        }
        return known;
    }

    /// <summary>
    /// Saves what matters when the window is minimised or loses the focus, because the program may be ended from then on.
    /// </summary>
    public void Pause()
    {
        Paused.Raise();
        Timers.StoreTime();
        LocalDataStorage.SyncData();
    }

    public void Dispose()
    {
        Timers.StoreTime();
        Cloud.Dispose();
        Preferences.Dispose();
        SPrefs.Dispose();
    }

    private async Task<DateTime> GetTimeFromServer()
    {
        if (await Cloud.Time() is { HasFailed: false } answer) return answer.Value;
        var pages = GameConfigManager.GetAddressesConfiguration("TimeAddresses");
        return await Clocks.Mailbox.Answer(WebTime.Ask(pages)) ?? throw new IOException("No server answered with the time.");
    }
}
