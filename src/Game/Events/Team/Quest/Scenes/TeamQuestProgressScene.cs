namespace Dornapel.Game.Events.Team.Scenes;

/// <summary>The player has completed a quest far down the list in the last level.</summary>
public sealed class TeamQuestProgressScene : TeamQuestSceneBase
{
    protected override void Build()
    {
        Begin(held: 8, progress: 12);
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
