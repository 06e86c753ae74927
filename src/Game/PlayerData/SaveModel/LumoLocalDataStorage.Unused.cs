namespace Dornapel.Game.PlayerData;

// Given names that nothing calls. What the game does stands in each class's own file.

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

    /// <summary>There is no file with the whole model.</summary>
    public void LoadData(Action<DataStorageLoadResultEnum> done) => done(DataStorageLoadResultEnum.Failed);

    public void CopyAllData(IDictionary<string, SerializableData?> into)
    {
        foreach (var name in LumoDataConstants.dataSyncKeywords) into[name] = dataModel.GetData(name);
    }
}
