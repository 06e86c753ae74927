namespace Dornapel.Game.Events.Team.Scenes;

/// <summary>The period has ended. The player has opened both reached chests, but not yet claimed a completed quest.</summary>
public sealed class TeamQuestResultScene : TeamQuestSceneBase
{
    protected override void Build()
    {
        Begin(questNumber: 1, progress: 300);
        Quest.OnQuestEventDataClaim("TeamQuest_Chest_2");
        Events.EndNow(Quest.EventName);
        OpenEvent(Quest);
        Expect("its time is over", () => Says("Finished"));

        LetTimePass("watch it being paid");
        LetTimePass("look on");
        LetTimePass("wait for the coins");
        Step("close it", () => Tap("Close"));
        Expect("nothing is left", () => !Quest.HasClaimAvailable && Ui.Panels.Count == 0);
        Expect("the player is done with it", () => Quest.currentTeamQuestEventState == TeamQuestEventState.EVENT_FINISHED);
    }
}
