using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using static Dornapel.Game.Home.AssetLoadingEvent;

namespace Dornapel.Game.Home;

/// <summary>Holds the room that is shown. A room that can't be read never replaces it.</summary>
public sealed class AreaManager(IAssetLoader source, DecorationSaveSystem save, Log log) : BaseInitializableSystem
{
    public IAssetLoader Source { get; set; } = source;

    /// <summary>Null until a room has been loaded.</summary>
    public AreaContent? Active { get; private set; }

    /// <summary>Whether the player is only visiting the room, and will return to the one that they are working on.</summary>
    public bool IsVisitingArea { get; private set; }

    public bool IsLoading { get; private set; }

    public bool IsAnyAreaLoaded => Active is not null;

    /// <summary>Whether the room that is shown is the one that the player is working on.</summary>
    public bool IsPlayableAreaLoaded => IsAreaLoaded(save.CurrentAreaId);

    public Signal<AssetLoadingEvent> OnAssetLoadingEvent { get; } = new(log);

    private int latestRequest;

    public override void Initialize()
    {
        if (save.IsInitialized) LoadAreaAsync(save.CurrentAreaId, isVisiting: false, then: _ => { });
        else log.Error("AreaManager: DecorationSaveSystem must be initialized first");
    }

    public override void Reset()
    {
        base.Reset();
        Active = null;
        IsVisitingArea = false;
    }

    public bool IsAreaLoaded(AreaId area) => Active?.Id == area;

    public int GetMaxAreaCount(CharType mode) => Source.GetMaxAreaCount(mode);

    public bool IsValidAreaForType(AreaId area) => area.Number >= 1 && area.Number <= GetMaxAreaCount(area.Mode);

    public bool IsAreaAvailable(AreaId area) => IsValidAreaForType(area) && Source.CanLoadAsset(area);

    /// <summary>The number of the room to show for a mode: its current one, or else the nearest earlier one on this device.</summary>
    public int GetFallBackAreaIndex(CharType mode) =>
        Enumerable.Range(1, Math.Min(save.GetCurrentAreaIdByMode(mode).Number, GetMaxAreaCount(mode)))
            .LastOrDefault(number => IsAreaAvailable(new(mode, number)), 1);

    /// <summary>Whether the room is shown in place of its mode's current room, because that one isn't on this device.</summary>
    public bool IsThisFallBackArea(AreaId area) =>
        !IsAreaAvailable(save.GetCurrentAreaIdByMode(area.Mode)) && area.Number == GetFallBackAreaIndex(area.Mode);

    /// <summary>
    /// Reads a room without showing it. Calls <paramref name="then"/> with its content, or with null if the room is missing or has a fault.
    /// </summary>
    public void Read(AreaId area, Action<AreaContent?> then)
    {
        if (!IsAreaAvailable(area))
        {
            log.Info($"Area {area.Number} not available for loading");
            then(null);
            return;
        }
        Source.LoadAssetAsync(area, folder =>
        {
            if (folder is null)
            {
                log.Warn($"Failed to load asset bundle for area {area.Number}");
                log.Warn($"Failed to load area {area}: its folder can't be opened.");
                then(null);
                return;
            }
            var content = AreaContent.Read(area, folder, out var faults);
            if (content is null) log.Warn($"Failed to load area {area}: {string.Join(' ', faults)}");
            then(content);
        });
    }

    /// <summary>
    /// Shows a room, or the nearest earlier one if it can't be loaded. A failed visit changes nothing. A later request replaces one that is
    /// under way.
    /// </summary>
    /// <param name="then">Receives whether the requested room is shown.</param>
    public void LoadAreaAsync(AreaId area, bool isVisiting, Action<bool> then)
    {
        latestRequest++;
        var request = latestRequest;
        IsLoading = true;
        Report(LoadingState.Started, 0);
        if (!IsValidAreaForType(area))
            log.Warn(isVisiting ? $"Cannot visit invalid area {area.Number}"
                : $"Area {area.Number} invalid for {area.Mode}, loading fallback");
        TryLoadAreaAsync(isVisiting ? area : area with { Number = Math.Min(area.Number, GetMaxAreaCount(area.Mode)) });

        void TryLoadAreaAsync(AreaId next) => Read(next, content =>
        {
            if (request != latestRequest) End(isShown: false, "Another room was requested.");
            else if (content is null && !isVisiting && next.Number > 1)
            {
                Report(LoadingState.InProgress, 0.5f, $"Failed to load area {next.Number}, trying fallback");
                TryLoadAreaAsync(next with { Number = next.Number - 1 });
            }
            else
            {
                if (content is not null) Show(content, isVisiting);
                else if (!isVisiting) log.Warn($"No {area.Mode} areas available!");
                if (content is not null && content.Id != area) log.Debug($"Loaded fallback area {content.Id.Number} for {area.Mode}");
                IsLoading = false;
                if (!IsInitialized) InitializeDone();
                End(content?.Id == area, $"Area {area.Number} not available");
            }
        });

        void End(bool isShown, string whyNot)
        {
            Report(isShown ? LoadingState.Completed : LoadingState.Failed, 1, isShown ? "" : whyNot);
            then(isShown);
        }

        void Report(LoadingState state, float progress, string message = "") =>
            OnAssetLoadingEvent.Raise(new($"{area}", state, progress, isVisiting, message));
    }

    private void Show(AreaContent content, bool isVisiting)
    {
        Active = content;
        IsVisitingArea = isVisiting;
        save.LoadSpecificArea(content.Id);
        CompleteAllTasksInThisArea(content);
        log.Debug($"Successfully loaded area {content.Id.Number}");
    }

    // Marks all tasks as finished if the room comes before the current one. Then gives a look to every finished task that lacks one.
    private void CompleteAllTasksInThisArea(AreaContent content)
    {
        var area = content.Id;
        var isPast = area.Number < save.GetCurrentAreaIdByMode(area.Mode).Number;
        var hasChanged = false;
        foreach (var task in content.AreaTasks)
        {
            var number = task.LocalNo;
            var isDone = save.IsTaskCompleted(area, number);
            var lacksMark = isPast && !isDone;
            var lacksLook = (isDone || isPast) && task.IsChoiceTask && save.GetSelectedChoice(area, number) < 0;
            if (lacksMark) save.SetTaskCompleted(area, number, isCompleted: true);
            if (lacksLook) save.SetSelectedChoice(area, number, choice: 0);
            hasChanged |= lacksLook || lacksMark;
        }

        if (hasChanged) save.SaveArea(area);
    }
}
