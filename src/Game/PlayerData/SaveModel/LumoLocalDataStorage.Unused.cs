namespace Dornapel.Game.PlayerData;

// Members that nothing calls. The rest of the class is in LumoLocalDataStorage.cs.

public sealed partial class LumoLocalDataStorage
{
    public bool IsReady { get; private set; }

    public void InitEmpty(Action<bool>? done = null)
    {
        dataModel = new();
        foreach (var name in LumoDataConstants.dataSyncKeywords) changed[name] = true;
        IsReady = true;
        done?.Invoke(true);
    }

    /// <summary>Always fails, because no file holds the whole model.</summary>
    public void LoadData(Action<DataStorageLoadResultEnum> done) => done(DataStorageLoadResultEnum.Failed);

    public void CopyAllData(IDictionary<string, SerializableData?> into)
    {
        foreach (var name in LumoDataConstants.dataSyncKeywords) into[name] = dataModel.GetData(name);
    }
}
