using System.Text.Json;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.PlayerData;

/// <summary>Remembers which lessons the player has finished. Names that this version doesn't know stay stored.</summary>
public sealed class TutorialManager(SPrefs prefs, Log log)
{
    public bool IsTutorialComplete(TutorialDataType tutorial) => IsTutorialComplete(tutorial.ToString());

    /// <summary>The lesson of a level has no kind of its own, only a name.</summary>
    public bool IsTutorialComplete(string tutorial) => Read().ContainsKey(tutorial);

    public void CompleteTutorial(TutorialDataType tutorial) => CompleteTutorial(tutorial.ToString());

    public void CompleteTutorial(string tutorial)
    {
        var finished = Read();
        if (finished.TryAdd(tutorial, 1)) Write(finished);
    }

    public void ResetTutorial(TutorialDataType tutorial)
    {
        var finished = Read();
        if (finished.Remove(tutorial.ToString())) Write(finished);
    }

    private Dictionary<string, int> Read()
    {
        var text = prefs.GetString(DBKeys.LumoTutorialData);
        if (text == "") return [];
        try
        {
            return JsonSerializer.Deserialize<LumoTutorialData>(text)?.TutorialInfo ?? [];
        }
        catch (JsonException e)
        {
            log.Error($"The list of finished lessons can't be read and is kept aside: {e.Message}");
            prefs.InOneWrite(() =>
            {
                prefs.SetString(DBKeys.LumoTutorialData + ".damaged", text);
                prefs.DeleteKey(DBKeys.LumoTutorialData);
            });
            return [];
        }
    }

    private void Write(Dictionary<string, int> finished) =>
        prefs.SetString(DBKeys.LumoTutorialData, JsonSerializer.Serialize(new LumoTutorialData(finished)));
}
