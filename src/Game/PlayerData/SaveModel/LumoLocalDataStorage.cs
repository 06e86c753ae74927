namespace Dornapel.Game.PlayerData;

/// <summary>
/// The records of the save by their names. The finished lessons are stored as soon as they are set; the last plays are forgotten when
/// the game closes.
/// </summary>
public sealed partial class LumoLocalDataStorage(SPrefs prefs)
{
    /// <summary>For each part: whether it has changed since the last <see cref="SyncData"/>.</summary>
    public IReadOnlyDictionary<string, bool> ChangedDict => changed;

    private readonly Dictionary<string, bool> changed = [];
    private MySaveSystemDataModel dataModel = new();

    public T? GetData<T>(string name) where T : SerializableData
    {
        // Another device may have finished lessons since they were last read.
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

    /// <summary>Lets each changed part bring its written form up to date, and returns when the store would survive a power cut.</summary>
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
