/*
 * Offers team invitations on top of the search dialog of the base class. Listed supplies the
 * friends outside the player's team, Find narrows that same list, and MakeRow picks the button by
 * the ids in invited. When a row calls back, its id joins that set and the list is set again.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Friends;

/// <summary>Lists the friends who can be invited into the player's team. An invitation is a message in the chat with the friend.</summary>
public sealed class FriendsInviteToTeamPopUpController(Playmates playmates) : PlayerSearchDialog(playmates, "Friends/InviteToTeam")
{
    /// <summary>
    /// Belongs to this dialog alone, so a newly opened one offers the invite button for the same
    /// friend again.
    /// </summary>
    private readonly HashSet<string> invited = [];

    protected override void Opened()
    {
        base.Opened();
        Playmates.Social.Run(Playmates.Social.LoadTeamUsers.ReloadUsers(Manager.GetMyFriends.Select(friend => friend.ID)));
        Playmates.Community.CloseWhenTeamIsLeft(this);
    }

    protected override List<LBUserDetail> Listed() => Manager.GetMyFriends.FindAll(user => user.TeamID != Playmates.Community.Me.TeamID);

    /// <summary>
    /// Searches the list in memory, so the task is already complete and teammates can't turn up.
    /// </summary>
    protected override Task<List<LBUserDetail>> Find(string text) => Task.FromResult(
        Listed().FindAll(user => PlayerPieces.IsSubStringExist(user.ID, text) || PlayerPieces.IsSubStringExist(user.DisplayName, text)));

    protected override Node MakeRow(LBUserDetail user)
    {
        var type = invited.Contains(user.ID) ? FriendRequestType.Invited : FriendRequestType.InviteFriend;
        return new FriendsRequest_LbUserDetails(Playmates, user, type, () =>
        {
            // Must come before UpdateUsers, because MakeRow reads the set.
            invited.Add(user.ID);
            UpdateUsers();
        });
    }

    protected override StateView NoRecordFound() =>
        StateView.Empty(Ui, Texts["Friends/NobodyToInvite"], Texts["Friends/NobodyToInviteText"], "people/FriendsTea");
}
