/*
 * Opens and closes a chest's tooltip, then claims the second chest, which has index 1, and checks
 * that its reward counts as collected.
 */
namespace Dornapel.Game.Events.Team.Scenes;

public sealed class TeamQuestScene : TeamQuestSceneBase
{
    protected override void Build()
    {
        Begin(questNumber: 1, progress: 186);
        OpenEvent(Quest);

        Step("look into a chest", () => Tap("Chest 4"));
        Step("close the tooltip", () => Tap("Team stars"));
        Step("claim the second chest", () => Page.Bar.Chests[1].Press());
        Expect("it is paid", () => Quest.IsRewardCollected("TeamQuest_Chest_2"));
    }
}
