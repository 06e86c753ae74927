namespace Dornapel.Game.Events.Team.Scenes;

/// <summary>The period has ended, and everything is collected: the player sees how the team did.</summary>
public sealed class TeamQuestOverScene : TeamQuestSceneBase
{
    protected override void Build()
    {
        Begin(questNumber: 1, progress: 186);
        Quest.OnQuestEventDataClaim("TeamQuest_Chest_2");
        Events.EndNow(Quest.EventName);
        OpenEvent(Quest);
        Expect("the time is over, and the team has 23 stars", () => Says("Finished") && Says("23"));

        Step("see how the others did", () => Tap("My team"));
        Step("close it", () => Tap("Close"));
        Expect("that was all", () => !Quest.HasClaimAvailable && Ui.Panels.Count == 0);
    }
}
