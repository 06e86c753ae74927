/*
 * Walks through the panel of a quest: the player leaves quest 5, takes quest 2, and then calls off
 * a switch to quest 4. The checks after each part read the active quest, so the last one proves
 * that answering No changes nothing.
 */
namespace Dornapel.Game.Events.Team.Scenes;

public sealed class TeamQuestDetailScene : TeamQuestSceneBase
{
    protected override void Build()
    {
        Begin(questNumber: 5, progress: 39);
        OpenEvent(Quest);
        // Begin has just made quest 5 the active one, so there is a task to show.
        Ui.Open(new Vexo_TeamQuestEventQuestInfoPopUp(Community, Quest, Quest.GetActiveTask()!));

        Step("leave it", () => Tap("Leave"));
        Step("confirm", () => Tap("Yes"));
        Expect("the player has no quest", () => Quest.GetActiveTask() is null);
        Step("look at another", () => Tap("Quest 2"));
        Step("take it", () => Tap("Choose"));
        Expect("the player has quest 2", () => Quest.TeamQuestPlayerPrefs.myActiveTask == "TeamQuest_2");
        Step("look at a third", () => Tap("Quest 4"));
        Step("switch", () => Tap("Switch"));
        Step("cancel", () => Tap("No"));
        Expect("the player keeps quest 2", () => Quest.TeamQuestPlayerPrefs.myActiveTask == "TeamQuest_2");
    }
}
