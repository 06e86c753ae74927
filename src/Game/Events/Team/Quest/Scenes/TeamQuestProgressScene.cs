namespace Dornapel.Game.Events.Team.Scenes;

/// <summary>The player comes from a level that has completed a quest far down the list.</summary>
public sealed class TeamQuestProgressScene : TeamQuestSceneBase
{
    protected override void Build()
    {
        Begin(questNumber: 8, progress: 12);
        Quest.ForceAddProgress(99);
        OpenEvent(Quest);

        LetTimePass("watch the bar");
        Expect("the star does not count yet", () => Says("23"));
        LetTimePass("watch the stamp");
        LetTimePass("watch the star");
        LetTimePass("look on");
        Expect("the team has the star, and the player the reward", () => Says("24") && Quest.IsRewardCollected("TeamQuest_8"));
    }
}
