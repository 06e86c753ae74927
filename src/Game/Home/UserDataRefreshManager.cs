using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>Updates the home after the stored progress was replaced. If one step fails, the others still run.</summary>
public sealed partial class UserDataRefreshManager
{
    private const string Prefix = "[UserDataRefreshManager]";
    private const int MaxLoadingFrames = 300;

    /// <summary>The delay in seconds before a refresh, so that several changes in a row cause only one.</summary>
    public double RefreshDelay { get; set; } = 0.5;

    public bool IsRefreshing => running is { IsRunning: true };

    private readonly GameRoot game;
    private readonly InitializerManager areas;
    private readonly Life life;
    private readonly (string Name, Action Run)[] steps;

    /// <summary>Whether each of the steps is run.</summary>
    private bool[] isOn = [true, true, true, true];

    private bool autoRefreshOnAreaDataUpdate = true;
    private Routine? running;

    public UserDataRefreshManager(GameRoot game, InitializerManager areas, Action refreshIcons, Life life)
    {
        this.game = game;
        this.areas = areas;
        this.life = life;
        steps =
        [
            (nameof(DecorationSaveSystem), areas.Save.LoadAllData),
            (nameof(AreaManager), areas.Reload),
            (nameof(TaskManager), areas.TaskManager.Initialize),
            (nameof(CharacterIconDataSet), refreshIcons),
        ];
        game.Vexo_GameDelegates.onAreaDataUpdate.Listen(OnAreaDataUpdate, life);
    }

    public void TriggerManualRefresh() => Start(delay: 0);

    private void OnAreaDataUpdate()
    {
        if (autoRefreshOnAreaDataUpdate) Start(RefreshDelay);
    }

    private void Start(double delay)
    {
        if (IsRefreshing) LogDebug("Already refreshing systems, ignoring duplicate call");
        else running = game.Clocks.Real.Run(Refresh(delay), life);
    }

    private IEnumerable<Wait> Refresh(double delay)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        LogDebug("=== Starting System Refresh ===");
        foreach (var (name, run) in steps.Where((_, number) => isOn[number]))
        {
            LogDebug($"Refreshing {name}");
            try
            {
                run();
            }
            catch (Exception e)
            {
                game.Log.Error($"{Prefix} Failed to refresh {name}", e);
            }
            if (name != nameof(AreaManager)) continue;
            // Loading a room takes several frames, and the later steps need the room.
            for (var frame = 0; frame < MaxLoadingFrames && areas.AreaManager.IsLoading; frame++) yield return Wait.Frames(1);
            if (areas.AreaManager.IsLoading) game.Log.Warn($"{Prefix} {name} initialization took too long");
        }
        LogDebug("=== System Refresh Completed ===");
    }

    private void LogDebug(string line) => game.Log.Debug($"{Prefix} {line}");
}
