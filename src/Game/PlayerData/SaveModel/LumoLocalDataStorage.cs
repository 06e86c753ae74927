namespace Dornapel.Game.PlayerData;

/// <summary>
/// The parts of the save model by name. Finished tutorials are stored as soon as they are set. The results of the last plays are kept only
/// until the game closes.
/// </summary>
public sealed partial class LumoLocalDataStorage(SPrefs prefs)
{
    /// <summary>Whether each part has changed since the last <see cref="SyncData"/>.</summary>
    public IReadOnlyDictionary<string, bool> ChangedDict => changed;

    private readonly Dictionary<string, bool> changed = [];
    private MySaveSystemDataModel dataModel = new();

    public T? GetData<T>(string name) where T : SerializableData
    {
        // Read again each time, because a sync may have added tutorials that were finished on another device.
        if (name == nameof(dataModel.Tutorial)) dataModel.Tutorial = prefs.GetRecord<LumoTutorialData>(DBKeys.LumoTutorialData);
        dataModel.CheckAndFixNullData();
        return dataModel.GetData(name) as T;
    }

    public void SetData(string name, SerializableData part)
    {
        dataModel.SetData(name, part);
        changed[name] = true;
        if (name == nameof(dataModel.Tutorial)) prefs.SetRecord(DBKeys.LumoTutorialData, dataModel.Tutorial);
    }

    /// <summary>Serializes the changed parts, and returns once all stored data is on the disk.</summary>
    public void SyncData(Action<bool>? done = null)
    {
        foreach (var name in changed.Keys.Where(name => changed[name]).ToList())
        {
            dataModel.GetData(name)?.serialize();
            changed[name] = false;
        }
        prefs.Save();
        done?.Invoke(true);
    }
}
