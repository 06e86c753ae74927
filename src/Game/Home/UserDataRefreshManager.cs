using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>Brings the home in line with a store that was changed behind its back. A step that fails doesn't stop the next.</summary>
public sealed partial class UserDataRefreshManager
{
    private const string Prefix = "[UserDataRefreshManager]";
    private const int MostFrames = 300;

    /// <summary>News that comes within so many seconds makes one refresh.</summary>
    public double RefreshDelay { get; set; } = 0.5;

    public bool IsRefreshing => running is { IsRunning: true };

    private readonly GameRoot game;
    private readonly InitializerManager areas;
    private readonly Life life;
    private readonly (string Name, Action Run)[] steps;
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
            (nameof(DecorationSaveSystem), areas.Save.LoadAllData), (nameof(AreaManager), areas.Reload),
            (nameof(TaskManager), areas.TaskManager.Initialize), (nameof(CharacterIconDataSet), refreshIcons),
        ];
        game.Vexo_GameDelegates.onAreaDataUpdate.Listen(OnAreaDataUpdate, life);
    }

    public void TriggerManualRefresh() => Start(0);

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
            for (var frame = 0; frame < MostFrames && areas.AreaManager.IsLoading; frame++) yield return Wait.Frames(1);
            if (areas.AreaManager.IsLoading) game.Log.Warn($"{Prefix} {name} initialization took too long");
        }
        LogDebug("=== System Refresh Completed ===");
    }

    private void LogDebug(string line) => game.Log.Debug($"{Prefix} {line}");
}
