/*
 * Opens the quest page on its members tab and checks that members without a star are told how to
 * earn a share.
 */
namespace Dornapel.Game.Events.Team.Scenes;

public sealed class TeamQuestMembersScene : TeamQuestSceneBase
{
    protected override void Build()
    {
        Begin(questNumber: 1, progress: 186);
        OpenEvent(Quest);
        const int membersTab = 1;
        Page.Page.Tab = membersTab;

        LetTimePass("look");
        Expect("members without a star see what to do", () => Says("Complete a quest to share the rewards"));
    }
}
