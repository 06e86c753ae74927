namespace Dornapel.Game.Events.Team.Scenes;

public sealed class TeamQuestMembersScene : TeamQuestSetting
{
    protected override void Build()
    {
        Begin(held: 1, progress: 186);
        OpenEvent(Quest);
        Page.Page.Tab = 1;

        Step("look", () => { });
        Expect("those without a star are told", () => Says("Complete a quest to share the rewards"));
    }
}
