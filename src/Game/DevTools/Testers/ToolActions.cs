using Dornapel.Game.App;

namespace Dornapel.Game.DevTools;

/// <summary>The testers' actions that belong to no feature.</summary>
internal static class ToolActions
{
    public static void PlugInto(TesterTools tools)
    {
        var (app, beat) = (tools.App, new GameAutoPlayer(tools.App));
        SpareScreens.PlugInto(app);
        Add("Tools", "Capture at every size", tools.Capture.TriggerNewCapture);
        Add("Tools", "Hide the ladybug", () => app.Game.Vexo_GameDelegates.Raise_OnCheatModuleActive(!tools.IsShown));
        Add("Tools", "Reload the scene", () => app.SceneController.RestartCurrentActiveScene());
        Add("Tools", "Run on without the focus", beat.Run);
        Add("Tools", "Rest without the focus", beat.Stop);
        Add("Levels", "Easy mode", () => app.Levels.Results.SetEasy_Mode());
        Add("Levels", "Hard mode", app.Levels.Results.SetHard_Mode);
        Add("Levels", "Test level", tools.Debug.LoadTestingLevelNow);
        Add("Levels", "Random level", tools.Debug.NewCandyBoardButtonClick);
        Add("Levels", "Let a robot loose in 4 s", tools.Debug.LetRobotLoose);
        Add("Levels", "100 of each booster", () => app.Game.MyDB._cheat_AddBooster(100));
        app.Sockets.TesterActions.Add(new(TesterAction.Clearing, "Picture", tools.Cheats.ClearProfilePicData) { Icon = "people/Avatar1" });
        if (tools.Decoration is { } rooms)
        {
            Add("Rooms", "Complete this room", () => rooms.CompleteAllTasksInArea(rooms.CurrentArea));
            Add("Rooms", "Undo its first task", () => rooms.CompleteSpecificTask(rooms.CurrentArea, 1, isCompleted: false));
            Add("Rooms", "Character area 2", () => rooms.ApplyCheatPreset(2, 1));
            Add("Rooms", "Character area 3", () => rooms.ApplyCheatPreset(3, 1));
            Add("Rooms", "Pet area 2", () => rooms.ApplyCheatPreset(1, 2));
            Add("Rooms", "Both area 2", () => rooms.ApplyCheatPreset(2, 2));
        }

        void Add(string group, string name, Action run) => app.Sockets.TesterActions.Add(new(group, name, run));
    }
}
