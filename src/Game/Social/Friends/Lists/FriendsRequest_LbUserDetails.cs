/*
 * Adds the buttons that fit the relation between the two players to the row that PlayerRow builds.
 * The relation is given to the constructor and turned into buttons once, so a changed relation
 * needs a new row. A press goes to Playmates or shows a toast; only the invitation has checks of
 * its own here and reports back through a callback.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Friends;

/// <summary>A player's row, with buttons to send or answer a friend request, or to invite the player.</summary>
public sealed class FriendsRequest_LbUserDetails : PlayerRow
{
    private const float ButtonWidth = 240;

    private readonly Action? invited;

    /// <param name="invited">Called when the invitation is stored.</param>
    public FriendsRequest_LbUserDetails(Playmates playmates, LBUserDetail user, FriendRequestType requestType, Action? invited = null)
        : base(playmates, user)
    {
        this.invited = invited;
        Inside.Add(new Row(Gap.Small - 4, SetRequestBtns(requestType)) { Width = ButtonWidth });
    }

    /// <summary>
    /// Reads userDetail, which the base constructor has already set. Accept yields a picture
    /// without a press, and Reject falls to the last case, with no buttons.
    /// </summary>
    private Node[] SetRequestBtns(FriendRequestType type) => type switch
    {
        FriendRequestType.Add => [Small("Friends/Add", () => Playmates.SendFriendRequest(userDetail), Tint.Green, "people/AddFriend")],
        FriendRequestType.AskToAdd =>
        [
            Ui.RoundButton($"Refuse {userDetail.DisplayName}", "people/Cross", () => Playmates.Refuse(userDetail), Tint.Red, 104),
            Ui.RoundButton($"Accept {userDetail.DisplayName}", "people/Tick", () => Playmates.Accept(userDetail), Tint.Green, 104),
        ],
        FriendRequestType.RequestSent =>
            [Small("Friends/Sent", () => Ui.Toast("Request already Send!Please wait for response!"), Tint.Grey)],
        FriendRequestType.InviteFriend => [Small("Settings/Invite", OnButtonClick_Invite, Tint.Green)],
        FriendRequestType.Invited => [Small("Friends/Invited", () => Ui.Toast("Friend Invited"), Tint.Grey)],
        FriendRequestType.Accept => [Ui.Picture("ui/Checkmark", 80)],
        _ => [],
    };

    private TextButton Small(string textKey, Action press, Tint tint, string? icon = null) =>
        Ui.SmallButton(Ui.Texts[textKey], press, tint, ButtonWidth, icon);

    /// <summary>
    /// The order of the checks decides which toast appears, as only the first that applies is
    /// shown. The player's missing team is tested before the two team ids are compared, since two
    /// players without a team would otherwise be told that they share one.
    /// </summary>
    private void OnButtonClick_Invite()
    {
        var me = Playmates.Community.Me;
        if (!Playmates.Community.CanActOnline()) return;
        if (userDetail.ID == me.ID) Ui.Toast("It's You!");
        else if (me.TeamID == "") Ui.Toast("Please Create Or Join Team!");
        else if (userDetail.TeamID == me.TeamID) Ui.Toast("Already In Team!");
        else Playmates.Do(() => Playmates.Manager.Chats.SendTeamInviteToFriend(userDetail.ID), "Friend Invited", invited);
    }
}
