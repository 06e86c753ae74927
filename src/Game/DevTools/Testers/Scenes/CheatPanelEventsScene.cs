/*
 * Registers three number fields and three clearing actions with empty bodies, and only then opens
 * the cheats on the events tab. Finishing a quest with the suggested number shows how a field's
 * answer reaches the panel's status text.
 */
using Dornapel.Game.App;

namespace Dornapel.Game.DevTools;

public sealed class CheatPanelEventsScene : TesterScene
{
    protected override void Build()
    {
        // Stand-ins for the fields and buttons of the events.
        var fields = App.Sockets.TesterFields;
        var actions = App.Sockets.TesterActions;
        fields.Add(new("Treasure score", "teamevents/TreasureGem", "Add", _ => null));
        // The returned text is what the last check looks for: 1 gives "Quest 1 is finished".
        fields.Add(new("Quest number", "teamevents/QuestStar", "Finish", number => $"Quest {number} is finished"));
        fields.Add(new("Quest progress", "editor/IconGoals", "Add", _ => null));
        (string Name, string Icon)[] events =
            [("Treasure", "teamevents/TreasureButton"), ("Duel", "races/ButtonChefBattle"),
                ("Frozen quest", "minigames/ButtonFrozenQuest")];
        foreach (var (name, icon) in events) actions.Add(new(TesterAction.Clearing, name, () => { }) { Icon = icon });
        var panel = OpenCheats(CheatTab.Events);

        Step("finish quest 1, the number that the field suggests", () => Tap("Finish"));
        Expect("the panel says so", () => panel.StatusText == "Quest 1 is finished");
    }
}
