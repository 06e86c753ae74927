using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;

namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>The friends who could join the player's team.</summary>
public sealed class InviteFriendsScene : PlaymatesScene
{
    protected override void Build()
    {
        EnterWithFriends();
        Store(DocumentPaths.GetLBUserData("Marcus"), new() { [nameof(LBUserDetail.TeamID)] = "" });
        Community.InviteFriends!();

        Step("invite Marcus", () => Tap("Invite"));
        // The text of an invitation is the team's id.
        Expect("the invitation is in the chat with him", () => Says("Invited")
            && Playmates.Manager.Chats.GetGameFriendshipDataWithUser("Marcus")!.gameFriendChatDatas[^1].chatMessage == ClubId);
    }
}
