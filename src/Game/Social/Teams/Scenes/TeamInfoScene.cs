/*
 * Plays a leader's work on her team: inviting through the global chat, waiting out the cooldown
 * and promoting a member. A delegate stands in the place of the chat's sender and keeps the
 * message in posted for the checks. The order matters, since only a successful post starts the
 * cooldown that the later step looks for.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams.Scenes;

/// <summary>A leader manages her team.</summary>
public sealed class TeamInfoScene : PeopleScene
{
    protected override void Build()
    {
        GlobalChatData? posted = null;
        Enter();
        // Without an action, there would be no button for inviting friends.
        Community.InviteFriends = DoNothing;
        // Returning true counts as a successful post, without which no cooldown would begin.
        Community.SendGlobalChatMessage = message =>
        {
            posted = message;
            return Task.FromResult(true);
        };
        App.Plug(new TeamChatFeature());
        OpenHome();
        Community.CommunityPanelCicked(CommunityBoardPanel.MyTeam);

        Step("add a teammate", () => Tap("Add teammate"));
        Step("invite players in the global chat", () => Tap("Global chat"));
        Expect("the team's id is posted", () =>
            posted is { chatMessageType: (int)MessageType.RequestInviteToJoinTeam, chatMessage: ClubId });
        Step("go back to the team", () => Community.CommunityPanelCicked(CommunityBoardPanel.MyTeam));
        Step("add another teammate", () => Tap("Add teammate"));
        Expect("the cooldown has begun", () => !Says("Global chat")
            && Seen().OfType<Label>().Any(label => label.Text.StartsWith("00:59:", StringComparison.Ordinal)));
        Step("press a member", () => Tap("Whiskers"));
        Step("promote them", () => Tap("Promote"));
        // The promotion is stored and the team fetched again asynchronously, so the cached
        // co-leader is read only after a pause.
        LetTimePass("look on");
        Expect("the member is co-leader", () =>
            Social.CurrentTeam.Team.CoLeader == Mates.Find(mate => mate.DisplayName == "Whiskers")!.ID);
    }
}
