/*
 * Fills the testers' list with the general tools, the level actions and, in a game with rooms, the
 * room actions. The spare screens register themselves first. Each entry pairs a group and a name
 * with a delegate, so nothing here acts until a tester runs it.
 */
using Dornapel.Game.App;

namespace Dornapel.Game.DevTools;

/// <summary>The testers' actions that belong to no feature.</summary>
internal static class ToolActions
{
    /// <summary>
    /// TesterTools calls this near the end of its constructor, and it must stay after the tools are
    /// created. Method groups such as tools.Capture.TriggerNewCapture read their target at once, so
    /// a tool that is still null would fail here and not on the tap.
    /// </summary>
    public static void PlugInto(TesterTools tools)
    {
        var app = tools.App;
        // Shared by the two focus actions below, so that Stop reaches the same player that Run
        // started.
        var autoPlayer = new GameAutoPlayer(app);
        SpareScreens.PlugInto(app);
        Add("Tools", "Capture at every size", tools.Capture.TriggerNewCapture);
        // The ladybug is the button that opens the tools.
        Add("Tools", "Hide the ladybug", () => app.Game.Vexo_GameDelegates.Raise_OnCheatModuleActive(!tools.IsShown));
        Add("Tools", "Reload the scene", () => app.SceneController.RestartCurrentActiveScene());
        Add("Tools", "Run on without the focus", autoPlayer.Run);
        Add("Tools", "Rest without the focus", autoPlayer.Stop);
        Add("Levels", "Easy mode", () => app.Levels.Results.SetEasy_Mode());
        Add("Levels", "Note easy wins", app.Levels.Results.SetHard_Mode); // Makes no level harder.
        Add("Levels", "Test level", tools.Debug.LoadTestingLevelNow);
        Add("Levels", "Random level", tools.Debug.NewCandyBoardButtonClick);
        Add("Levels", "Let a robot loose in 4 s", tools.Harness.LetRobotLoose);
        Add("Levels", "Print what was started last", PrintLastStartedData);
        Add("Levels", "100 of each booster", () => app.Game.MyDB._cheat_AddBooster(100));
        app.Sockets.TesterActions.Add(new(TesterAction.Clearing, "Picture", tools.Cheats.ClearProfilePicData) { Icon = "people/Avatar1" });
        // Null without rooms, and then the whole group is missing from the list.
        if (tools.Decoration is { } rooms)
        {
            // The current area is read on each run, so the action applies to the room the player
            // is in by then.
            Add("Rooms", "Complete this room", () => rooms.CompleteAllTasksInArea(rooms.CurrentArea));
            Add("Rooms", "Undo its first task", () => rooms.CompleteSpecificTask(rooms.CurrentArea, 1, isCompleted: false));
            Add("Rooms", "Character area 2", rooms.CheatCharacterArea2);
            Add("Rooms", "Character area 3", rooms.CheatCharacterArea3);
            Add("Rooms", "Pet area 2", rooms.CheatPetArea2);
            Add("Rooms", "Both area 2", rooms.CheatBothArea2);
        }

        // Logs the fallback text if nothing is stored under the key.
        void PrintLastStartedData() => app.Game.Log.Info(app.Game.Preferences.Get("DataOfLastStartedLevel") ?? "Data not found.");

        void Add(string group, string name, Action run) => app.Sockets.TesterActions.Add(new(group, name, run));
    }
}
