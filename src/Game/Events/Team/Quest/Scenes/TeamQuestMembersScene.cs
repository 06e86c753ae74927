namespace Dornapel.Game.Events.Team.Scenes;

public sealed class TeamQuestMembersScene : TeamQuestSceneBase
{
    protected override void Build()
    {
        Begin(held: 1, progress: 186);
        OpenEvent(Quest);
        Page.Page.Tab = 1;

        LetTimePass("look");
        Expect("members without a star see what to do", () => Says("Complete a quest to share the rewards"));
    }
}
