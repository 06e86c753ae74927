using Dornapel.Game.App;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The testers' actions for a contest. "End now" isn't among them, because every event gets it from the framework.</summary>
internal sealed class Vexo_CommonEventTestModule(
    Contest rules, int eventScoreAddAmount, int eventScoreRemoveAmount, Action updatePlayerRecord)
{
    public void PlugInto(GameApp app, string name)
    {
        var testers = app.Sockets.TesterActions;
        testers.Add(new(name, $"Add {eventScoreAddAmount} points", TestAddScore));
        testers.Add(new(name, $"Remove {eventScoreRemoveAmount} points", TestRemoveScore));
        testers.Add(new(name, "Forget the group", rules.ClearDataKey));
    }

    private void TestAddScore() => Change(eventScoreAddAmount);

    private void TestRemoveScore() => Change(-eventScoreRemoveAmount);

    private void Change(int points)
    {
        if (!rules.HasDataKey) return;
        rules.AddScore(points);
        updatePlayerRecord();
    }
}
