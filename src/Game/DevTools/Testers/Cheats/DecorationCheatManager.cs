/*
 * Changes the saved progress of the rooms for a tester: the current area of each mode, the
 * completed tasks, or everything at once. Each public change passes its work to Store, which
 * bundles the writes, saves them and returns whether that succeeded. The character and the pet
 * each have their own current area, while the save also holds one current mode. Some methods name
 * their mode and others act on the current one, so check which kind you are calling.
 */
using Dornapel.Game.Home;

namespace Dornapel.Game.DevTools;

/// <summary>Takes a tester to any point in the story of the rooms. Each change returns whether it was stored.</summary>
public sealed class DecorationCheatManager(GameRoot game, RoomsFeature rooms)
{
    public int CurrentArea => Save.CurrentAreaId.Number;

    private DecorationSaveSystem Save => rooms.Areas.Save;

    private AreaTaskProgressData Tasks => rooms.Areas.TaskManager.ProgressData;

    /// <summary>
    /// The setters below store an area without this check, so callers should ask here first, as the
    /// cheats' page does.
    /// </summary>
    public bool Has(CharType mode, int area) => Tasks.GetAvailableAreas(mode).Contains(area);

    public bool SetCharacterCurrentArea(int area) => Store(() => SetCurrentArea(CharType.Character, area));

    public bool SetPetCurrentArea(int area) => Store(() => SetCurrentArea(CharType.Pet, area));

    public bool CompleteAllCharacterPreviousTasks(int lastTask) => Store(() => CompletePrevious(CharType.Character, lastTask));

    public bool CompleteAllPetPreviousTasks(int lastTask) => Store(() => CompletePrevious(CharType.Pet, lastTask));

    public bool CompleteAllPreviousTasksBothModes(int characterLimit, int petLimit) => Store(() =>
    {
        CompletePrevious(CharType.Character, lastTask: characterLimit);
        CompletePrevious(CharType.Pet, lastTask: petLimit);
        Say("Completed all previous tasks for both Character and Pet modes");
    });

    /// <summary>
    /// Acts on the current mode. It can also take a completed task back, whereas Complete only
    /// marks tasks as done.
    /// </summary>
    public bool CompleteSpecificTask(int area, int task, bool isCompleted) => Store(() =>
    {
        Save.SetTaskCompleted(new(Save.CurrentMode, area), task, isCompleted);
        Say($"Set task {task} in area {area} to {(isCompleted ? "completed" : "not completed")} for {Save.CurrentMode} mode");
    });

    /// <summary>
    /// The limit of int.MaxValue lets every task number through. The logged count includes tasks
    /// that were completed before.
    /// </summary>
    public bool CompleteAllTasksInArea(int area) => Store(() =>
    {
        var count = Complete(new(Save.CurrentMode, area), lastTask: int.MaxValue);
        Say($"Completed all {count} tasks in {Save.CurrentMode} area {area}");
    });

    public bool ResetCurrentAreaProgress() => Store(() =>
    {
        Save.ClearAreaData(Save.CurrentAreaId);
        Say($"Reset progress for {Save.CurrentMode} area {Save.CurrentAreaId.Number}");
    });

    public bool ResetAllDecorationData() => Store(() =>
    {
        Save.ClearAllData();
        Say("Reset ALL decoration save data");
    });

    public bool ApplyCheatPreset(int characterArea, int petArea, int characterLimit = 0, int petLimit = 0) => Store(() =>
    {
        // Both areas must be set before any task is completed, because CompletePrevious reads them
        // to know where to stop. With character area 3 and a limit of 0, the character's available
        // areas below 3 are completed, and in area 3 only tasks numbered 0 or less.
        SetCurrentArea(CharType.Character, characterArea);
        SetCurrentArea(CharType.Pet, petArea);
        CompleteAllPreviousTasksBothModes(characterLimit, petLimit);
        Say($"Applied preset: Character Area {characterArea}, Pet Area {petArea}, with task limits {characterLimit}/{petLimit}");
    });

    public void CheatCharacterArea2() => ApplyCheatPreset(characterArea: 2, petArea: 1);

    public void CheatCharacterArea3() => ApplyCheatPreset(characterArea: 3, petArea: 1);

    public void CheatPetArea2() => ApplyCheatPreset(characterArea: 1, petArea: 2);

    public void CheatBothArea2() => ApplyCheatPreset(characterArea: 2, petArea: 2);

    /// <summary>
    /// The cheats' page splits this text into lines, and each line at ": ", so a new line must keep
    /// the form "name: value". If the area has no saved data, only the mode and the area are given.
    /// </summary>
    public string GetCurrentStateInfo()
    {
        var place = $"Mode: {Save.CurrentMode}\nArea: {Save.CurrentAreaId.Number}\n";
        if (Save.GetAreaData(Save.CurrentAreaId) is not { } data) return place;
        return place + $"Completed Tasks: {data.CompletedTasks.Count}\nActive Tasks: {data.ActivatedTask.Count}\n"
            + $"Task Choices: {data.TaskChoices.Count}";
    }

    public void PrintCurrentState() => Say($"Current State:\n{GetCurrentStateInfo()}");

    private void SetCurrentArea(CharType mode, int area)
    {
        // Save.SetCurrentArea affects only the current mode.
        var previousMode = Save.CurrentMode;
        Save.SaveCurrentMode(mode);
        Save.SetCurrentArea(area);
        Say($"Set {mode} current area to {area}");
        // Puts the mode back, so that setting the pet's area doesn't switch a tester who is in
        // character mode.
        Save.SaveCurrentMode(previousMode);
    }

    /// <summary>
    /// Completes all tasks of the mode's earlier areas, and those of its current area up to and
    /// including lastTask. If area 3 is current and lastTask is 2, areas below 3 are completed in
    /// full and area 3 up to task 2.
    /// </summary>
    private void CompletePrevious(CharType mode, int lastTask)
    {
        var current = Save.GetCurrentAreaIdByMode(mode);
        var count = 0;
        foreach (var area in Tasks.GetAvailableAreas(mode).Where(number => number < current.Number))
            count += Complete(new(mode, area), lastTask: int.MaxValue);
        count += Complete(current, lastTask);
        Say($"Completed {count} {mode} tasks (all previous areas + current area up to task {lastTask})");
    }

    /// <summary>
    /// Returns how many tasks lie within the limit, not how many were changed. With tasks 1 to 5, a
    /// limit of 3 and task 1 already done, it sets 2 and 3 and returns 3.
    /// </summary>
    private int Complete(AreaId area, int lastTask)
    {
        var tasks = Tasks.TasksOf(area).Where(task => task <= lastTask).ToList();
        foreach (var task in tasks.Where(task => !Save.IsTaskCompleted(area, task))) Save.SetTaskCompleted(area, task, true);
        return tasks.Count;
    }

    private bool Store(Action change)
    {
        game.SPrefs.InOneWrite(() =>
        {
            change();
            Save.SaveAllData();
            // The room is updated only when everything is stored.
            game.SPrefs.AfterWrite(game.Vexo_GameDelegates.RaiseOnAreaDataUpdate);
        });
        // Saves right away, so that IsSaved below tells the caller about this change.
        game.SPrefs.Save();
        if (game.SPrefs.IsSaved) Say("Changes saved to the preference store");
        else game.Log.Error("[Cheat] Failed to save changes: the save can't be written");
        return game.SPrefs.IsSaved;
    }

    private void Say(string line) => game.Log.Info($"[Cheat] {line}");
}
