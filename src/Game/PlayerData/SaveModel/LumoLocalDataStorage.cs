namespace Dornapel.Game.PlayerData;

/// <summary>
/// Holds a save model for one run and knows which of its parts have changed. It has no file of its own, so there is never anything to
/// load: what must last belongs in <see cref="SPrefs"/>.
/// </summary>
public sealed class LumoLocalDataStorage(SPrefs prefs)
{
    public bool IsReady { get; private set; }

    /// <summary>For each part: whether it has changed since the last <see cref="SyncData"/>.</summary>
    public IReadOnlyDictionary<string, bool> ChangedDict => changed;

    private readonly Dictionary<string, bool> changed = [];
    private MySaveSystemDataModel dataModel = new();

    public void InitEmpty(Action<bool>? done = null)
    {
        dataModel = new();
        foreach (var name in LumoDataConstants.dataSyncKeywords) changed[name] = true;
        IsReady = true;
        done?.Invoke(true);
    }

    public void LoadData(Action<DataStorageLoadResultEnum> done) => done(DataStorageLoadResultEnum.Failed);

    public T? GetData<T>(string name) where T : SerializableData => dataModel.GetData(name) as T;

    public void SetData(string name, SerializableData part)
    {
        dataModel.SetData(name, part);
        changed[name] = true;
    }

    public void CopyAllData(IDictionary<string, SerializableData?> into)
    {
        foreach (var name in LumoDataConstants.dataSyncKeywords) into[name] = dataModel.GetData(name);
    }

    /// <summary>Lets each changed part bring its stored form up to date, and has the player's store written.</summary>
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
