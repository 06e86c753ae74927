using System.Globalization;
using System.Text.Json;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Home;

/// <summary>Owns the player's progress in the rooms of both modes. Changes to tasks are stored only by the Save methods.</summary>
public sealed partial class DecorationSaveSystem(SPrefs prefs, Log log) : BaseInitializableSystem
{
    public CharType CurrentMode { get; private set; } = CharType.Character;

    /// <summary>The room that the player is working on. Another one may be shown.</summary>
    public AreaId CurrentAreaId => GetCurrentAreaIdByMode(CurrentMode);

    public Signal<AreaId> OnAreaSaved { get; } = new(log);
    public Signal<AreaId> OnAreaLoaded { get; } = new(log);
    public Signal<(AreaId Area, int Task, int Choice)> OnChoiceSelected { get; } = new(log);

    /// <summary>Raised when another room has become the current one of the current mode.</summary>
    public Signal<AreaId> OnModeAreaChanged { get; } = new(log);

    private readonly StoredRecord saveData = new(KeyOf(CharType.Character));
    private readonly StoredRecord petsaveData = new(KeyOf(CharType.Pet));

    public static string KeyOf(CharType mode) => mode == CharType.Character ? DBKeys.DecorationSaveData : DBKeys.PetDecorationSaveData;

    public override void Initialize()
    {
        LoadAllData();
        InitializeDone();
    }

    public AreaId GetCurrentAreaIdByMode(CharType mode) => new(mode, GetModeData(mode).CurrentAreaId);

    public DecorationSaveData GetModeData(CharType mode) => (mode == CharType.Character ? saveData : petsaveData).Record;

    public AreaSaveData? GetAreaData(AreaId area) => GetModeData(area.Mode).Areas.GetValueOrDefault(area.Number);

    public AreaSaveData EnsureAreaExists(AreaId area)
    {
        if (GetAreaData(area) is { } data) return data;
        LogDebug("Created new area data for", area);
        var newData = new AreaSaveData().GenerateDefaultData();
        GetModeData(area.Mode).Areas[area.Number] = newData;
        return newData;
    }

    public bool IsTaskCompleted(AreaId area, int task) => GetAreaData(area)?.IsTaskCompleted(task) ?? false;

    /// <summary>Marks a task as completed or not. In both cases it is no longer on offer.</summary>
    public void SetTaskCompleted(AreaId area, int task, bool isCompleted)
    {
        var data = EnsureAreaExists(area);
        if (isCompleted) data.CompleteTask(task, choice: 0);
        else data.CompletedTasks.Remove(task);
        data.RemoveActivateTask(task);
        log.Debug($"Task {task} in Area {area.Number} set to {(isCompleted ? "completed" : "not completed")} in {area.Mode} mode");
    }

    public int GetSelectedChoice(AreaId area, int task) => GetAreaData(area)?.GetTaskChoice(task) ?? -1;

    public void SetSelectedChoice(AreaId area, int task, int choice)
    {
        EnsureAreaExists(area).SetTaskChoice(task, choice);
        log.Debug($"Set choice for Area {area.Number}, Task {task}: Choice {choice} in {area.Mode} mode");
        OnChoiceSelected.Raise((area, task, choice));
    }

    public IReadOnlyList<int> ActiveTaskList(AreaId area) => GetAreaData(area)?.ActivatedTask ?? [];

    /// <summary>The tasks for which a look is stored.</summary>
    public IReadOnlyList<int> ActiveChoiceList(AreaId area) => [.. GetAreaData(area)?.TaskChoices.Select(made => made.LocalTaskId) ?? []];

    public bool ShouldTriggerIntroduction(AreaId area) => GetAreaData(area)?.ShouldTriggerIntroduction(area.Number) ?? true;

    /// <summary>
    /// Reads both records and the mode. An unreadable record is replaced with a new one, and its text is kept under another key.
    /// </summary>
    public void LoadAllData()
    {
        var isNumber = int.TryParse(prefs.GetString(DBKeys.DecorationCurrentMode), CultureInfo.InvariantCulture, out var mode);
        var isPets = isNumber && mode != (int)CharType.Character;
        CurrentMode = isPets ? CharType.Pet : CharType.Character;
        Load(saveData, CharType.Character);
        Load(petsaveData, CharType.Pet);
        log.Debug($"DecorationSaveSystem initialized. Current mode: {CurrentMode}, Current area: {CurrentAreaId.Number}");
    }

    /// <summary>Stores everything that has changed, in one write.</summary>
    public void SaveAllData() => prefs.InOneWrite(() =>
    {
        foreach (var stored in new[] { saveData, petsaveData })
        {
            var text = stored.Record.ToJson();
            if (text == stored.Saved && prefs.HasKey(stored.Key)) continue;
            stored.Saved = text;
            prefs.SetString(stored.Key, text);
        }

        prefs.SetString(DBKeys.DecorationCurrentMode, $"{(int)CurrentMode}");
    });

    public void SaveArea(AreaId area)
    {
        EnsureAreaExists(area);
        SaveAllData();
        LogDebug("Saved", area);
        OnAreaSaved.Raise(area);
    }

    public void SaveCurrentArea() => SaveArea(CurrentAreaId);

    /// <summary>Prepares a room's record before the room is shown. It doesn't read the store.</summary>
    public void LoadSpecificArea(AreaId area)
    {
        var data = EnsureAreaExists(area);
        LogDebug("Loaded", area, $". Choices: {data.TaskChoices.Count}, Completed: {data.CompletedTasks.Count}");
        OnAreaLoaded.Raise(area);
    }

    /// <summary>Stores the mode. <see cref="InitializerManager.SwitchToMode"/> also shows its room.</summary>
    public void SaveCurrentMode(CharType mode)
    {
        if (mode == CurrentMode) return;
        CurrentMode = mode;
        SaveCurrentArea();
    }

    /// <summary>Makes another room of the current mode the current one, without showing it.</summary>
    public void SetCurrentArea(int number)
    {
        if (number == CurrentAreaId.Number) return;
        var previousArea = CurrentAreaId;
        EnsureAreaExists(previousArea);
        GetModeData(CurrentMode).CurrentAreaId = number;
        SaveCurrentArea();
        LogDebug("Switched to", CurrentAreaId);
        OnModeAreaChanged.Raise(CurrentAreaId);
    }

    public void IncreaseArea() => SetCurrentArea(CurrentAreaId.Number + 1);

    /// <summary>Resets the tasks of a room. Its introduction isn't told again.</summary>
    public void ClearAreaData(AreaId area)
    {
        if (GetAreaData(area) is not { } data) return;
        data.TaskChoices.Clear();
        data.CompletedTasks.Clear();
        data.GenerateDefaultData();
        LogDebug("Cleared data for", area);
        SaveArea(area);
    }

    public void ClearAllData()
    {
        InitializeDefaultData();
        SaveAllData();
        log.Debug("Cleared all decoration save data for both Character and Pet modes");
    }

    private void InitializeDefaultData()
    {
        saveData.Record = DecorationSaveData.OfNewPlayer();
        petsaveData.Record = DecorationSaveData.OfNewPlayer();
        CurrentMode = CharType.Character;
    }

    private void LogDebug(string action, AreaId area, string details = "") =>
        log.Debug($"{action} area {area.Number} in {area.Mode} mode{details}");

    private void Load(StoredRecord stored, CharType mode)
    {
        var text = prefs.GetString(stored.Key);
        stored.Record = DecorationSaveData.OfNewPlayer();
        try
        {
            if (text.Length > 0) stored.Record = DecorationSaveData.FromJson(text);
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            var keyOfDamaged = stored.Key + ".damaged";
            if (prefs.GetString(keyOfDamaged) != text) log.Error($"Failed to load {mode} decoration data: {e.Message}");
            prefs.SetString(keyOfDamaged, text);
        }

        // After a merge with another device, a task may be both completed and on offer.
        foreach (var area in stored.Record.Areas.Values) area.ActivatedTask.RemoveAll(area.IsTaskCompleted);
        stored.Saved = stored.Record.ToJson();
    }

    private sealed class StoredRecord(string key)
    {
        public string Key => key;
        public DecorationSaveData Record { get; set; } = DecorationSaveData.OfNewPlayer();

        /// <summary>The record's JSON when it was last loaded or saved.</summary>
        public string Saved { get; set; } = "";
    }
}
