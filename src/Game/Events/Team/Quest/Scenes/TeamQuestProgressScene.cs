namespace Dornapel.Game.Events.Team.Scenes;

/// <summary>The last level has completed a quest far down the list.</summary>
public sealed class TeamQuestProgressScene : TeamQuestSetting
{
    protected override void Build()
    {
        Begin(held: 8, progress: 12);
        Quest.ForceAddProgress(99);
        OpenEvent(Quest);

        Step("watch the bar", () => { });
        Expect("the star does not count yet", () => Says("23"));
        Step("watch the stamp", () => { });
        Step("watch the star", () => { });
        Step("look on", () => { });
        Expect("the team has it, and the player his reward", () => Says("24") && Quest.IsRewardCollected("TeamQuest_8"));
    }
}
