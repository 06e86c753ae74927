/*
 * Fills the testers' menu with actions that drive, change or print the state of the rooms. Three
 * local helpers do the adding: one for plain actions, one that logs the lines a function returns,
 * and one that announces changed data after the action has run. The actions are closures over the
 * same save, area manager and automatic player, so what one press sets up, a later press finds.
 * RoomsFeature must have set its Areas and Refresh before it calls in here, because method groups
 * such as the manual refresh bind to their objects at once, not at the press.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Home;

/// <summary>The testers' actions for the rooms.</summary>
public static class RoomsTesting
{
    private static readonly CharType[] Modes = [CharType.Character, CharType.Pet];

    public static void PlugInto(GameApp app, RoomsFeature rooms)
    {
        var areas = rooms.Areas;
        var save = rooms.Areas.Save;
        var areaManager = rooms.Areas.AreaManager;
        // Null until a panel of tasks has been found, so the actions that only adjust the
        // automation do nothing before then. It outlives its panel, until the automation is
        // started over another one.
        AutoTaskController? auto = null;
        DecorationUIHandler? automatedPanel = null;

        AddAction("Play all tasks by themselves", () => Automate()?.EnableAutoExecution());
        AddAction("Play them no longer", () => auto?.EnableAutoExecution(isEnabled: false));
        AddAction("Queue every task of this room", () => Automate()?.ExecuteAvailableTasksInArea());
        // The limit and the delay belong to the present controller. A new panel brings a new
        // controller, so this must then be pressed again.
        AddAction("One task at a time, at once", () =>
        {
            auto?.SetMaxConcurrentTasks(1);
            auto?.SetDelayBetweenTasks(0);
        });
        foreach (var type in new[] { TaskType.Dusty, TaskType.Renovate, TaskType.OldNew })
            AddAction($"Leave out or take in {type}", () =>
            {
                if (auto is null) return;
                // The removal doubles as the test. If the type was taken in, it is now out and
                // stays out; if nothing was removed, the type was out already and is added. Two
                // presses therefore restore the first state.
                var wasTakenIn = auto.RemoveAutoExecuteTaskType(type);
                if (!wasTakenIn) auto.AddAutoExecuteTaskType(type);
            });
        AddAction("Clear the queue", () => auto?.ClearQueue());
        AddAction("Print Queue Status", () => auto?.PrintQueueStatus());

        AddAction("Test Execute Task 1", () => areas.Execution.PlayTask(1, isDone =>
        {
            app.Game.Log.Info($"TaskExecutionManager: Test task 1 completed with success: {isDone}");
            // Read when the task ends, not when it starts, so a panel that opens or closes
            // meanwhile counts. Only without a panel's handler does the room need the manual
            // refresh.
            var isShownByPanel = areas.Execution.CallAreaManagerTask is not null;
            if (isDone && !isShownByPanel) rooms.Refresh.TriggerManualRefresh();
        }, isFree: true));
        AddAction("Cancel the running task", areas.Execution.CancelCurrentTask);

        AddChange("SaveDataTemp", () =>
        {
            // Clearing comes first, so that earlier tasks and choices don't mix with the ones set
            // here. Tasks 1 to 14 are then done, but only 13 and 14 get a choice. Other choice
            // tasks without one receive choice 0 when AreaManager next shows the room.
            save.ClearAreaData(save.CurrentAreaId);
            foreach (var task in Enumerable.Range(1, 14)) save.SetTaskCompleted(save.CurrentAreaId, task, isCompleted: true);
            save.SetSelectedChoice(save.CurrentAreaId, task: 13, choice: 1);
            save.SetSelectedChoice(save.CurrentAreaId, task: 14, choice: 2);
            save.SaveCurrentArea();
        });
        AddChange("Do all tasks but the last", () =>
        {
            // Leaves out the last task in list order, whatever its number: of five tasks, the
            // first four are marked. A room with one task or none stays as it is. A last task that
            // is already done isn't reopened.
            foreach (var task in areas.TaskManager.CurrentAreaTasks.SkipLast(1))
                save.SetTaskCompleted(task.Room, task.LocalNo, isCompleted: true);
            save.SaveCurrentArea();
        });
        AddChange("Next room", save.IncreaseArea);
        AddChange("Clear this room", () => save.ClearAreaData(save.CurrentAreaId));
        AddChange("Clear All Data", save.ClearAllData);

        foreach (var mode in Modes)
            AddAction($"Switch to {mode} Mode", () =>
            {
                areas.SwitchToMode(mode);
                app.Game.Log.Info($"Switched to {mode} mode via debug menu");
            });
        AddAction("Force Reinitialize", areas.Reinitialize);
        AddAction("Reset All Systems", areas.ResetAllSystems);
        AddAction("Start Initialization", areas.StartInitialization);
        AddPrint("Print Status", areas.PrintStatus);
        AddAction("Force Refresh", rooms.Refresh.TriggerManualRefresh);

        app.Sockets.TesterActions.Add(new(TesterAction.Screens, "List of rooms", () => AreaTabHandler.Open(app.Ui, rooms)));
        app.Sockets.TesterActions.Add(new(TesterAction.Screens, "New area", () =>
        {
            if (areaManager.Active is { } room) app.Ui.Open(new NewAreaUnlockPanel(app.Ui, room, () => rooms.ShowPanel()));
        }));
        app.Sockets.TesterActions.Add(new(TesterAction.Screens, "Look at this room", () =>
        {
            // The press has no effect without a room page and its decoration objects, or while
            // another overlay covers the room.
            if (rooms.RoomPage is { CurrentAreaDecorationObjectsManager: not null } page
                && !app.Ui.Panels.Any(panel => panel is RoomOverlay))
                RevealViewController.ShowRevealViewWithoutAnimation(page);
        }));
        AddAction("Fade the people out or in", () =>
            rooms.RoomPage?.CurrentAreaDecorationObjectsManager?.CharacterDecorationObject.ToggleVisibility());

        AddPrint("Print Save Data", PrintSaveData);
        AddPrint("Print Mode Info", DebugPrintModeInfo);
        AddPrint("Print Area Info", DebugAreaInfo);
        AddPrint("Print Current State", PrintCurrentState);
        AddPrint("Print Current Task", PrintCurrentTask);
        AddPrint("Print Statistics", areas.TaskManager.ProgressData.PrintStatistics);

        void AddAction(string name, Action run) => app.Sockets.TesterActions.Add(new("Rooms", name, run));

        // The function runs anew at each press, so the lines show the state at that moment.
        void AddPrint(string name, Func<IEnumerable<string>> lines) => AddAction(name, () => lines().ForEach(app.Game.Log.Info));

        // The signal comes after the change, so that its listeners read the new data. It doesn't
        // save anything; an action that sets single tasks has to save by itself.
        void AddChange(string name, Action change) => AddAction(name, () =>
        {
            change();
            app.Game.Vexo_GameDelegates.RaiseOnAreaDataUpdate();
        });

        // Opens the tasks and returns the controller for their panel, or null if no such panel is
        // open straight after the call. That happens when ShowPanel leads to a chest or to the
        // page of episodes instead.
        AutoTaskController? Automate()
        {
            rooms.ShowPanel();
            if (app.Ui.Panels.OfType<DecorationUIHandler>().FirstOrDefault() is not { } panel) return null;
            // The same panel keeps its controller, with its queue and settings. Another panel
            // needs a new one, because the controller runs on the panel's clock and life and may
            // go on only while that panel is open and not busy.
            if (panel != automatedPanel)
                auto = new(areas, panel.Clock, panel.Life, app.Game.Log) { MayGoOn = () => panel.IsOpen && !panel.IsBusy };
            automatedPanel = panel;
            return auto;
        }

        // Prints the stored text of both modes first, then what the save system holds in memory,
        // so that the two can be compared.
        IEnumerable<string> PrintSaveData() =>
        [
            $"Total Areas Data: \n {app.Game.SPrefs.GetString(DBKeys.DecorationSaveData)}",
            $"Total Pet Areas Data: \n {app.Game.SPrefs.GetString(DBKeys.PetDecorationSaveData)}",
            "=== Decoration Save Data ===",
            $"Current Area: {save.GetModeData(CharType.Character).CurrentAreaId}",
            $"Total Areas: {save.GetModeData(CharType.Character).Areas.Count}",
            .. save.GetModeData(CharType.Character).Areas.Select(area =>
                $"Area {area.Key}: {area.Value.TaskChoices.Count} choices, {area.Value.CompletedTasks.Count} completed tasks"),
            .. from mode in Modes
               from area in save.GetModeData(mode).Areas
               select $"{mode}: {area.Value.GetFormattedString(area.Key, areas.TaskManager.GetTotalTasks(new(mode, area.Key)))}",
        ];

        IEnumerable<string> DebugPrintModeInfo() =>
        [
            "=== MODE INFO ===", $"Current Mode: {save.CurrentMode}", $"Current Area: {save.CurrentAreaId.Number}",
            .. Modes.Select(mode => $"{mode} Mode Area: {save.GetCurrentAreaIdByMode(mode).Number}"),
            $"AreaManager Active Area: {areaManager.Active?.Id}", $"TaskManager Current Area: {save.CurrentAreaId.Number}",
            $"TaskManager Task Count: {areas.TaskManager.CurrentAreaTasks.Count}",
            $"All Systems Initialized: {areas.AllSystemsInitialized}",
        ];

        // The active room is the one shown, the current one is the one being worked on. During a
        // visit to room 2 from room 5, this prints 2, 5 and a visit. Rooms count from 1, so -1 can
        // only mean that none is shown.
        IEnumerable<string> DebugAreaInfo() =>
        [
            "=== Area Manager Info ===",
            $"Active Area: {areaManager.Active?.Id.Number ?? -1}",
            $"Current Area: {save.CurrentAreaId.Number}",
            $"Is Loading: {areaManager.IsLoading}",
            $"Is Visiting: {areaManager.IsVisitingArea}",
        ];

        IEnumerable<string> PrintCurrentState()
        {
            // Null if the room has no record yet; both lists of tasks then print as empty
            // brackets.
            var record = save.GetAreaData(save.CurrentAreaId);
            yield return "=== TaskManager Current State ===";
            yield return $"Current Area ID: {save.CurrentAreaId.Number}";
            yield return $"Is Area Loaded: {areaManager.IsPlayableAreaLoaded}";
            // The old room stays active until its successor has been read, so being loaded isn't
            // enough: a request may still be under way.
            yield return $"Is Area Fully Initialized: {areaManager is { IsPlayableAreaLoaded: true, IsLoading: false }}";
            yield return $"Are Tasks Loaded: {areas.TaskManager.CurrentAreaTasks.Count > 0}";
            yield return $"Total Tasks in Area: {areas.TaskManager.CurrentAreaTasks.Count}";
            yield return $"AreaManager - Any Area Loaded: {areaManager.IsAnyAreaLoaded}";
            yield return $"AreaManager - Loaded Area Index: {areaManager.Active?.Id.Number ?? -1}";
            yield return $"AreaManager - Loaded Area Name: {areaManager.Active?.Layout.Name}";
            yield return $"AreaManager - Is Loading: {areaManager.IsLoading}";
            if (areaManager.Active is { } room)
            {
                var info = new AreaInfo(areas, room);
                yield return $"{info.AreaName}: {info.GetTotalUnlockedLevels()} of {info.AreaLevelDatas.Count} tasks are open or done";
            }
            yield return $"Completed Tasks: [{string.Join(", ", record?.CompletedTasks ?? [])}]";
            yield return $"Activated Tasks: [{string.Join(", ", record?.ActivatedTask ?? [])}]";
        }

        IEnumerable<string> PrintCurrentTask() =>
        [
            areas.Execution.CurrentTask is { } task
                ? $"TaskExecutionManager: Currently running task {task.LocalNo}" : "TaskExecutionManager: No task currently running",
        ];
    }
}
