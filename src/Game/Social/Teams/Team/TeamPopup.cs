/*
 * Shows one team's numbers and members, with the buttons that suit the player's place in it.
 * SetData is the centre: it takes the team from the cache and sets the numbers, the buttons and
 * the list from it. It runs through community.Follow, after each look for an earlier request to
 * join, and after a new request. The handlers for joining, leaving and clearing the chat check the
 * connection first, then hand the work to the community, a popup or the chat. The request methods
 * and SetData share isAlreadyRequested, which decides between the join button and the requested
 * one.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>A team's numbers and members, with the actions for its leader, a member or a stranger.</summary>
public sealed class TeamPopup : Column, ITabContent
{
    /// <summary>
    /// The team as SetData last found it. It is also the fallback when the cache has no entry for
    /// its id.
    /// </summary>
    public TeamDetail teamDetail { get; private set; }

    private Ui Ui => community.Ui;

    private SocialData Social => community.Social;

    private readonly Community community;
    private readonly RecyclableAboutJoinTeamMembers RecyclableScrollView;
    private readonly Row aboutTeam = new(Gap.Small - 4) { FillsWidth = true };
    private readonly TextButton JoinBtn;
    private readonly TextButton RequestingBtn;
    private readonly TextButton AddTeammateBtn;
    private readonly TextButton ClearChatBtn;
    private readonly TextButton LeaveBtn;
    /// <summary>
    /// Set from the player's stored messages or by sending a request, and cleared by SetData for a
    /// member or a public team.
    /// </summary>
    private bool isAlreadyRequested;

    public TeamPopup(Community community, TeamDetail team) : base(Gap.Medium - 4)
    {
        this.community = community;
        teamDetail = team;
        FillsWidth = true;
        FillsHeight = true;

        JoinBtn = Ui.Button("", AboutJoinClick, Tint.Green, 560);
        RequestingBtn = Ui.Button(Ui.Texts["Team/Requested"], RequestedClicked, Tint.Grey, 560);
        AddTeammateBtn = Small("Team/AddTeammate", OnButtonClick_AddTeammate, Tint.Green, 420, "people/AddFriend");
        ClearChatBtn = Small("Team/ClearChat", ClearChatBtnClicked, Tint.Blue, 336, "people/Clear");
        LeaveBtn = Small("Button/Leave", LeaveClick, Tint.Red, 264, "people/Leave");
        // One row holds the buttons for strangers and for members, and SetData decides which of
        // them are visible.
        var BtnBlocks = new Row(Gap.Small - 4, JoinBtn, RequestingBtn, AddTeammateBtn, ClearChatBtn, LeaveBtn);
        RecyclableScrollView = new(community);
        Put(aboutTeam, BtnBlocks, RecyclableScrollView);

        // Comes after the buttons and the list have been built, because SetData works on them.
        community.Follow(this, SetData);
        // Only a signed-in player outside the team can have a request waiting, so nobody else
        // needs the listener. The document it delivers is ignored: its arrival is just the signal
        // to read the player's messages again.
        if (Social.PlayerId is { } id && !team.MemberIds.Contains(id))
            Ui.Game.Cloud.Listen(DocumentPaths.GetChatUserDoc(team.TeamID, id), _ => LookForRequest(), Life);

        TextButton Small(string words, Action press, Tint tint, float width, string icon) =>
            Ui.SmallButton(Ui.Texts[words], press, tint, width, icon);
    }

    public void ShowContent() => RecyclableScrollView.RiseIn();

    /// <summary>Shows the team's current data from the cache.</summary>
    public void SetData()
    {
        // Keeps the last known team if the cache has none, so the page still has numbers to show.
        var team = Social.AllTeams.GetTeamDetail(teamDetail.TeamID) ?? teamDetail;
        teamDetail = team;
        // Whether this is the player's own team.
        var IsViewTeam = team.MemberIds.Contains(community.Me.ID);
        // Must come before the buttons are set below. Otherwise a player who has just been
        // accepted would see the requested button beside the one for leaving.
        if (IsViewTeam || !team.IsPrivate) isAlreadyRequested = false;

        aboutTeam.Refill(
            Number("Team/TeamScore", "ui/Trophy", Ui.Texts.ToFormat(team.TeamScore)),
            Number("Team/Members", "ui/Team", PlayerPieces.Members(team)),
            Number("Team/RequiredLevel", "people/Level", Ui.Texts.ToFormat(team.RequiredLevel)),
            Number("Team/Helps", "rewards/Life", Ui.Texts.ToFormat(team.Help)));

        // Full is tested first, so a full private team says so instead of offering a request.
        JoinBtn.Words = Ui.Texts[
            team.IsFull ? "Full"
            : team.IsPrivate ? "Team/AskToJoin"
            : "Team/Join"];
        JoinBtn.Tint = team.IsFull ? Tint.Grey : Tint.Green;
        // A stranger sees either this button or the requested one, and a member sees neither.
        // After a request to a private team, for example, the flag is true, so this one hides and
        // the grey one takes its place.
        JoinBtn.IsVisible = !IsViewTeam && !isAlreadyRequested;
        RequestingBtn.IsVisible = isAlreadyRequested;
        LeaveBtn.IsVisible = IsViewTeam;
        var isLeader = IsViewTeam && team.Leader == community.Me.ID;
        ClearChatBtn.IsVisible = isLeader;
        // A plain member can only invite friends, while a leader can also use the global chat.
        // With the chat alone plugged in, the leader sees the button and the other members don't.
        AddTeammateBtn.IsVisible = IsViewTeam
            && (community.InviteFriends is not null || (isLeader && community.SendGlobalChatMessage is not null));

        RecyclableScrollView.InitData(team);
    }

    private Column Number(string caption, string icon, Words number) => new(
        Gap.None, Ui.OneLine(Ui.Texts[caption], TypeSize.Tiny, Ink.Caramel),
        new Row(Gap.Tiny, Ui.Picture(icon, 64), Ui.OneLine(number, 44)))
    {
        FillsWidth = true,
        Height = 128,
        Padding = new(Gap.Tiny, 0),
        Fill = Colour.Of("#fbe6c8"),
        Border = Colour.Of("#e6bd86"),
        Corner = 28,
    };

    // A failed read changes nothing. If the player then asks twice, the second request replaces the first.
    private void LookForRequest() => Social.Team_Chat_Operations.FetchOwnMessages(teamDetail.TeamID).ThenWith(Life, Ui.Game.Log, messages =>
    {
        // A list without a request clears the flag, so the join button returns once the request is
        // no longer among the messages.
        if (messages is not null) isAlreadyRequested = messages.Exists(message => message.Messagetype == MessageType.RequestToJoinTeamType);
        SetData();
    });

    private void AboutJoinClick()
    {
        if (!community.CanActOnline()) return;
        var team = teamDetail;
        var hasTeam = Social.CurrentTeam.IsJoinedTheTeam;
        // The order decides which reason the player is told when several apply: own team, full
        // team, the level for teams, then this team's own level. With an unlock level of 19, a
        // player at 18 is refused and told to complete level 18. After these checks, a player who
        // has a team can't ask to join a private one, but gets the dialog for changing to a public
        // one.
        if (team.TeamID == community.Me.TeamID) Ui.Toast("It's your Team!");
        else if (Social.AllTeams.GetTeamMemberCountAndCheckForMismatch(team) >= APIHandler.MaxPlayersCountForTeam)
            Ui.Toast("Team is full!");
        else if (community.Game.MyDB.CurrentLevel < SceneController.teamModuleUnlockLevel)
            Ui.Toast(Ui.Texts["Please complete at least {0} level!", SceneController.teamModuleUnlockLevel - 1]);
        else if (community.Game.MyDB.CurrentLevel < team.RequiredLevel) Ui.Toast("Your level is not enough for this team");
        else if (team.IsPrivate && hasTeam) Ui.Toast("First You have to Leave Your Current Team");
        else if (team.IsPrivate) community.Await(Social.MessageSendHalper.SendJoinRequest(community.Me, team), Requested);
        else if (hasTeam) community.Popups.SetDataChangeTeamPopup(team);
        else community.Join(team);
    }

    private void Requested(bool isSent)
    {
        // A failure while the player is connected is reported as a team that is gone, and a
        // failure without a connection as being offline.
        Ui.Toast(
            isSent ? "Team/RequestSent"
            : Social.IsInReach ? "Team/IsGone"
            : ToastMessage.Offline);
        isAlreadyRequested = isSent;
        // The answer can arrive after the page has ended. The toast still appears then, but the
        // page's nodes are left alone.
        if (!Life.HasEnded) SetData();
    }

    private void RequestedClicked() => Ui.Toast("You already requested to join team!!");

    private void LeaveClick()
    {
        // Nothing is left yet: the dialog that opens asks first and does the leaving itself.
        if (community.CanActOnline()) Ui.PopupManager.WhichPopupOn(SelectPopup.LeaveTeamPopup, isOffOtherPopup: false);
    }

    private void ClearChatBtnClicked()
    {
        if (!community.CanActOnline()) return;
        // The chat provides this panel. A game without the chat asks a plain question instead.
        if (Ui.PopupManager.CanOpen(SelectPopup.ClearChatPopup))
            Ui.PopupManager.WhichPopupOn(SelectPopup.ClearChatPopup, isOffOtherPopup: false);
        else Ui.ShowConfimationPopUp(Ui.Texts["Account/SureTitle"], Ui.Texts["Do you want to delete all chat messages?"], () =>
            community.Await(Social.CurrentTeam_ChatManager.DeleteChatTypeAllMessages(), isDone =>
            {
                // Only a failure is reported here.
                if (!isDone) Ui.Toast(ToastMessage.Offline);
            }));
    }

    private void OnButtonClick_AddTeammate()
    {
        // Uses the team from the last SetData. The leader gets the bubble, which points to this
        // button, and other members go straight to inviting friends.
        if (teamDetail.IsFull) Ui.Toast("Team is Already Full!");
        else if (Social.CurrentTeam.I_Am_TeamLeader) TeammateInvitePopUp.OnShowPopUp(community, AddTeammateBtn);
        else community.InviteFriends?.Invoke();
    }
}
