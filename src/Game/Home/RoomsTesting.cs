using Dornapel.Game.App;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Home;

/// <summary>What testers can do to the rooms.</summary>
public static class RoomsTesting
{
    public static void PlugInto(GameApp app, RoomsFeature rooms)
    {
        var (areas, save) = (rooms.Areas, rooms.Areas.Save);
        Offer("Play all tasks by themselves", () =>
        {
            rooms.ShowPanel();
            if (app.Ui.Panels.OfType<DecorationUIHandler>().FirstOrDefault() is not { } panel) return;
            new AutoTaskController(areas, panel.Clock, panel.Life, app.Game.Log) { MayGoOn = () => panel.IsOpen && !panel.IsBusy }
                .EnableAutoExecution();
        });
        Offer("Test Execute Task 1", () => areas.Execution.PlayTask(1, isDone =>
        {
            app.Game.Log.Info($"TaskExecutionManager: Test task 1 completed with success: {isDone}");
            if (isDone && areas.Execution.Decorate is null) rooms.Refresh.TriggerManualRefresh();
        }, isFree: true));
        Offer("Cancel the running task", areas.Execution.CancelCurrentTask);
        Change("SaveDataTemp", () =>
        {
            save.ClearAreaData(save.CurrentAreaId);
            foreach (var task in Enumerable.Range(1, 14)) save.SetTaskCompleted(save.CurrentAreaId, task, true);
            save.SetSelectedChoice(save.CurrentAreaId, 13, 1);
            save.SetSelectedChoice(save.CurrentAreaId, 14, 2);
            save.SaveArea(save.CurrentAreaId);
        });
        Change("Do all tasks but the last", () =>
        {
            foreach (var task in areas.TaskManager.CurrentAreaTasks.SkipLast(1)) save.SetTaskCompleted(task.Room, task.LocalNo, true);
            save.SaveArea(save.CurrentAreaId);
        });
        Change("Next room", save.IncreaseArea);
        Change("Clear this room", () => save.ClearAreaData(save.CurrentAreaId));
        Change("Clear All Data", save.ClearAllData);
        Offer("Switch mode", () => areas.SwitchMode());
        Offer("Force Refresh", rooms.Refresh.TriggerManualRefresh);
        app.Sockets.TesterActions.Add(new(TesterAction.Screens, "List of rooms", () => AreaTabHandler.Open(app.Ui, rooms)));
        app.Sockets.TesterActions.Add(new(TesterAction.Screens, "New area", () =>
        {
            if (areas.AreaManager.Active is { } room) app.Ui.Open(new NewAreaUnlockPanel(app.Ui, room, () => rooms.ShowPanel()));
        }));
        Offer("Print Current State", () => State(areas).ForEach(app.Game.Log.Info));
        Offer("Print Statistics", () => areas.TaskManager.ProgressData.Statistics().ForEach(app.Game.Log.Info));
        Offer("Print Save Data", () =>
        {
            foreach (var mode in new[] { CharType.Character, CharType.Pet })
                foreach (var (number, record) in save.GetModeData(mode).Areas)
                    app.Game.Log.Info($"{mode}: {record.GetFormattedString(number, areas.TaskManager.GetTotalTasks(new(mode, number)))}");
        });

        void Offer(string name, Action run) => app.Sockets.TesterActions.Add(new("Rooms", name, run));

        void Change(string name, Action change) => Offer(name, () =>
        {
            change();
            rooms.Refresh.TriggerManualRefresh();
        });
    }

    private static IEnumerable<string> State(HomeAreas areas)
    {
        var (save, shown, record) = (areas.Save, areas.AreaManager, areas.Save.GetAreaData(areas.Save.CurrentAreaId));
        yield return $"Current Mode: {save.CurrentMode}";
        foreach (var mode in new[] { CharType.Character, CharType.Pet }) yield return $"{mode} Mode Area: {save.GetCurrentAreaIdByMode(mode).Number}";
        yield return $"All Systems Initialized: {areas.IsInitialized}";
        yield return $"Active Area: {shown.Active?.Id.Number ?? -1}";
        yield return $"Is Loading: {shown.IsLoading}";
        yield return $"Is Visiting: {shown.IsVisitingArea}";
        if (shown.Active is { } room && new AreaInfo(areas, room) is var info)
            yield return $"{info.AreaName}: {info.GetTotalUnlockedLevels()} of {info.AreaLevelDatas.Count} tasks are open or done";
        yield return $"Completed Tasks: [{string.Join(", ", record?.CompletedTasks ?? [])}]";
        yield return $"Activated Tasks: [{string.Join(", ", record?.ActivatedTask ?? [])}]";
        yield return areas.Execution.CurrentTask is { } task
            ? $"TaskExecutionManager: Currently running task {task.LocalNo}" : "TaskExecutionManager: No task currently running";
    }
}
