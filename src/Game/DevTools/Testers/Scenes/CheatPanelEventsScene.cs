namespace Dornapel.Game.DevTools;

public sealed class CheatPanelEventsScene : TesterScene
{
    protected override void Build()
    {
        App.Sockets.TesterFields.Add(new("Quest number", "editor/IconGoals", "Finish", number => $"Quest {number} is finished"));
        var panel = OpenCheats(CheatTab.Events);

        Step("finish a quest", () => Press("Finish"));
        Expect("the panel says so", () => panel.Status == "Quest 1 is finished");
    }
}
