using Dornapel.Game.Foundation;

namespace Dornapel.Game.Home;

/// <summary>The rules of the bakery's rooms, without a screen. Starts the save, then the room, then its tasks.</summary>
public sealed class InitializerManager
{
    public DecorationSaveSystem Save { get; }
    public AreaManager AreaManager { get; }
    public TaskManager TaskManager { get; }
    public TaskExecutionManager Execution { get; }
    public Episodes Episodes { get; }

    /// <summary>The descriptions of the episodes. Newer ones may be downloaded.</summary>
    public CharactersInfoHolder? CharactersInfoHolder { get; set; }

    /// <summary>Whether every system has started. There may still be no room, if none could be loaded.</summary>
    public bool AllSystemsInitialized { get; private set; }

    public bool IsInitializing => currentSystemIndex >= 0;

    /// <summary>Raised when a room has been loaded, even if the mode is the same.</summary>
    public Signal<CharType> OnModeChanged { get; }

    private readonly GameRoot game;
    private readonly BaseInitializableSystem[] systemsToInitialize;
    private int currentSystemIndex = -1;

    public InitializerManager(GameRoot game, IAssetLoader source)
    {
        this.game = game;
        OnModeChanged = new(game.Log, nameof(OnModeChanged));
        Save = new(game.SPrefs, game.Log);
        AreaManager = new(source, Save, game.Log);
        var progress = game.Figures.Read<AreaTaskProgressData>();
        if (progress is null) game.Log.Warn("TaskManager: AreaTaskProgressData not assigned. Cannot get task percentage.");
        TaskManager = new(Save, AreaManager, progress ?? new([]), game.MyDB, game.Log);
        Execution = new(game, Save, TaskManager);
        Episodes = new(game, Save, TaskManager, game.Figures.Read<EpisodeDataCollection>() ?? new([]));
        CharactersInfoHolder = game.Figures.Read<CharactersInfoHolder>();
        if (CharactersInfoHolder is null) game.Log.Warn("CharactersInfoHolder not available for loading");
        systemsToInitialize = [Save, AreaManager, TaskManager];
        Save.Initialize();
        foreach (var system in systemsToInitialize) system.Initialized += OnSystemInitialized;
        AreaManager.OnAssetLoadingEvent.Listen(news => game.Log.Debug($"Loading {news.AssetPath}: {news.State} {news.Message}"));
    }

    /// <summary>
    /// Starts the systems that aren't ready, one after another. Does nothing if the systems are starting or have started.
    /// </summary>
    public void StartInitialization()
    {
        if (!IsInitializing && !AllSystemsInitialized) InitializeNextSystem();
    }

    /// <summary>Reads the save, the room and its tasks again. The old room stays visible until the new one is loaded.</summary>
    public void Reinitialize()
    {
        Save.LoadAllData();
        if (AllSystemsInitialized || IsInitializing) Reload();
        else StartInitialization();
    }

    public void ResetAllSystems()
    {
        AllSystemsInitialized = false;
        currentSystemIndex = -1;
        foreach (var system in systemsToInitialize) system.Reset();
    }

    public IEnumerable<string> PrintStatus() =>
    [
        "=== INITIALIZER MANAGER STATUS ===",
        $"Is Initializing: {IsInitializing}",
        $"All Systems Initialized: {AllSystemsInitialized}",
        $"Current System Index: {currentSystemIndex}",
        $"Total Systems: {systemsToInitialize.Length}",
        "--- System Details ---",
        .. systemsToInitialize.Select((system, i) => $"{i}: {system.GetType().Name} - "
            + (system.IsInitialized ? "✅ Initialized" : "⏳ Not Initialized") + (i == currentSystemIndex ? " ← CURRENT" : "")),
    ];

    /// <summary>Loads the current room again, even if it is shown.</summary>
    public void Reload() => ReloadAreaForMode(Save.CurrentAreaId, isVisiting: false, then: null);

    /// <summary>Shows the current room, unless it is shown already.</summary>
    /// <param name="then">Receives whether the current room is shown.</param>
    public void ChangeArea(Action<bool>? then = null)
    {
        if (AreaManager is { IsPlayableAreaLoaded: true, IsVisitingArea: false, IsLoading: false }) then?.Invoke(true);
        else ReloadAreaForMode(Save.CurrentAreaId, isVisiting: false, then);
    }

    /// <summary>Makes a mode the current one, and shows its current room.</summary>
    public void SwitchToMode(CharType newMode, Action<bool>? then = null)
    {
        Save.SaveCurrentMode(newMode);
        ChangeArea(then);
    }

    /// <summary>Makes the other mode the current one, and shows its current room.</summary>
    public void SwitchMode(Action<bool>? then = null) =>
        SwitchToMode(Save.CurrentMode == CharType.Pet ? CharType.Character : CharType.Pet, then);

    /// <summary>Shows a room of either mode without making it current. <see cref="ChangeArea"/> ends the visit.</summary>
    public void VisitArea(AreaId area, Action<bool>? then = null)
    {
        if (AreaManager.IsAreaLoaded(area) && !AreaManager.IsLoading) then?.Invoke(true);
        else ReloadAreaForMode(area, isVisiting: true, then);
    }

    private void ReloadAreaForMode(AreaId area, bool isVisiting, Action<bool>? then) =>
        AreaManager.LoadAreaAsync(area, isVisiting, isShown =>
        {
            // A newer request may still be loading its room.
            if (!AreaManager.IsLoading) OnAreaReloaded();
            then?.Invoke(isShown);
        });

    private void OnAreaReloaded()
    {
        if (!AllSystemsInitialized) StartInitialization();
        else
        {
            TaskManager.Initialize();
            OnModeChanged.Raise(Save.CurrentMode);
        }
    }

    private void OnSystemInitialized()
    {
        if (IsInitializing) InitializeNextSystem();
        game.Vexo_GameDelegates.Raise_OnAreaInitialize();
    }

    private void InitializeNextSystem()
    {
        // After the last system, this is -1 again.
        currentSystemIndex = Array.FindIndex(systemsToInitialize, currentSystemIndex + 1, system => !system.IsInitialized);
        AllSystemsInitialized = !IsInitializing;
        if (IsInitializing) systemsToInitialize[currentSystemIndex].Initialize();
        else OnModeChanged.Raise(Save.CurrentMode);
    }
}
