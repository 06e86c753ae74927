using System.Globalization;
using System.Text.Json;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Home;

/// <summary>The one owner of the player's progress in the rooms of both modes. Setters change memory; the Save operations write.</summary>
public sealed partial class DecorationSaveSystem(SPrefs prefs, Log log) : BaseInitializableSystem
{
    public CharType CurrentMode { get; private set; } = CharType.Character;

    /// <summary>The room that the player is working on, which need not be the one that is shown.</summary>
    public AreaId CurrentAreaId => GetCurrentAreaIdByMode(CurrentMode);

    public Signal<AreaId> OnAreaSaved { get; } = new(log);
    public Signal<AreaId> OnAreaLoaded { get; } = new(log);
    public Signal<(AreaId Area, int Task, int Choice)> OnChoiceSelected { get; } = new(log);

    /// <summary>Another room has become the current one of the current mode.</summary>
    public Signal<AreaId> OnModeAreaChanged { get; } = new(log);

    private readonly Kept saveData = new(KeyOf(CharType.Character));
    private readonly Kept petsaveData = new(KeyOf(CharType.Pet));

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
        Tell("Created new area data for", area);
        return GetModeData(area.Mode).Areas[area.Number] = new AreaSaveData().GenerateDefaultData();
    }

    public bool IsTaskCompleted(AreaId area, int task) => GetAreaData(area)?.IsTaskCompleted(task) ?? false;

    /// <summary>Either way the task is no longer on offer.</summary>
    public void SetTaskCompleted(AreaId area, int task, bool isCompleted)
    {
        var data = EnsureAreaExists(area);
        if (isCompleted) data.CompleteTask(task, 0);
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

    /// <summary>The tasks whose look was chosen.</summary>
    public IReadOnlyList<int> ActiveChoiceList(AreaId area) => [.. GetAreaData(area)?.TaskChoices.Select(made => made.LocalTaskId) ?? []];

    public bool ShouldTriggerIntroduction(AreaId area) => GetAreaData(area)?.ShouldTriggerIntroduction(area.Number) ?? true;

    /// <summary>Reads both records and the mode. An unreadable record starts anew, and its text is kept beside it.</summary>
    public void LoadAllData()
    {
        var isNumber = int.TryParse(prefs.GetString(DBKeys.DecorationCurrentMode), CultureInfo.InvariantCulture, out var mode);
        CurrentMode = !isNumber || mode == (int)CharType.Character ? CharType.Character : CharType.Pet;
        Load(saveData, CharType.Character);
        Load(petsaveData, CharType.Pet);
        log.Debug($"DecorationSaveSystem initialized. Current mode: {CurrentMode}, Current area: {CurrentAreaId.Number}");
    }

    /// <summary>Writes what has changed, in one write.</summary>
    public void SaveAllData() => prefs.InOneWrite(() =>
    {
        foreach (var kept in new[] { saveData, petsaveData })
        {
            var text = kept.Record.ToJson();
            if (text != kept.Saved || !prefs.HasKey(kept.Key)) prefs.SetString(kept.Key, kept.Saved = text);
        }

        prefs.SetString(DBKeys.DecorationCurrentMode, $"{(int)CurrentMode}");
    });

    public void SaveArea(AreaId area)
    {
        EnsureAreaExists(area);
        SaveAllData();
        Tell("Saved", area);
        OnAreaSaved.Raise(area);
    }

    public void SaveCurrentArea() => SaveArea(CurrentAreaId);

    /// <summary>The room is about to be shown, and has its record from now on. The store is not read.</summary>
    public void LoadSpecificArea(AreaId area)
    {
        var data = EnsureAreaExists(area);
        Tell("Loaded", area, $". Choices: {data.TaskChoices.Count}, Completed: {data.CompletedTasks.Count}");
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
        EnsureAreaExists(CurrentAreaId);
        GetModeData(CurrentMode).CurrentAreaId = number;
        SaveCurrentArea();
        Tell("Switched to", CurrentAreaId);
        OnModeAreaChanged.Raise(CurrentAreaId);
    }

    public void IncreaseArea() => SetCurrentArea(CurrentAreaId.Number + 1);

    /// <summary>The room is as it was found; its introduction stays told.</summary>
    public void ClearAreaData(AreaId area)
    {
        if (GetAreaData(area) is not { } data) return;
        data.TaskChoices.Clear();
        data.CompletedTasks.Clear();
        data.GenerateDefaultData();
        Tell("Cleared data for", area);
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

    private void Tell(string deed, AreaId area, string more = "") => log.Debug($"{deed} area {area.Number} in {area.Mode} mode{more}");

    private void Load(Kept kept, CharType mode)
    {
        var text = prefs.GetString(kept.Key);
        kept.Record = DecorationSaveData.OfNewPlayer();
        try
        {
            if (text.Length > 0) kept.Record = DecorationSaveData.FromJson(text);
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            var aside = kept.Key + ".damaged";
            if (prefs.GetString(aside) != text) log.Error($"Failed to load {mode} decoration data: {e.Message}");
            prefs.SetString(aside, text);
        }

        // One device may offer what was done on another.
        foreach (var area in kept.Record.Areas.Values) area.ActivatedTask.RemoveAll(area.IsTaskCompleted);
        kept.Saved = kept.Record.ToJson();
    }

    private sealed class Kept(string key)
    {
        public string Key => key;
        public DecorationSaveData Record { get; set; } = DecorationSaveData.OfNewPlayer();

        /// <summary>The record as it was last read or written.</summary>
        public string Saved { get; set; } = "";
    }
}
