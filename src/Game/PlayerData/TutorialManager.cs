namespace Dornapel.Game.PlayerData;

/// <summary>Remembers which tutorials the player has finished. Names that this version doesn't know are kept.</summary>
public sealed partial class TutorialManager(LumoLocalDataStorage storage)
{
    public bool IsTutorialComplete(TutorialDataType tutorial) => IsTutorialComplete(tutorial.ToString());

    /// <summary>For the tutorials of single levels, which have a name but no <see cref="TutorialDataType"/>.</summary>
    public bool IsTutorialComplete(string tutorial) => Read().ContainsKey(tutorial);

    public void CompleteTutorial(TutorialDataType tutorial) => CompleteTutorial(tutorial.ToString());

    public void CompleteTutorial(string tutorial)
    {
        var finished = Read();
        if (finished.TryAdd(tutorial, 1)) Write(finished);
    }

    private Dictionary<string, int> Read() => storage.GetData<LumoTutorialData>(nameof(MySaveSystemDataModel.Tutorial))?.TutorialInfo ?? [];

    private void Write(Dictionary<string, int> finished) =>
        storage.SetData(nameof(MySaveSystemDataModel.Tutorial), new LumoTutorialData(finished));
}
