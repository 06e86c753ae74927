/*
 * Lists a team's members and carries out what a leader or co-leader does to one of them. InitData
 * reads the members from the cache, fills the rows and compares the new state with the one shown
 * before. A press runs through OnClick to the bubble of actions, whose buttons call Do, and from
 * there the work goes to TeamRoles or to the team's membership. The fields coLeader and lastOpened
 * remember the last showing, so the next InitData can animate a new crown or close a bubble that
 * has lost its row.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Teams;

/// <summary>
/// A team's members, the highest level first. A press opens a member's profile, or offers what the player may do to them.
/// </summary>
public sealed class RecyclableAboutJoinTeamMembers : Column
{
    public IReadOnlyList<LBUserDetail> members { get; private set; } = [];

    private Ui Ui => community.Ui;

    private readonly Community community;
    private readonly RankedList<LBUserDetail> _recyclableScrollRect;
    /// <summary>
    /// The row builder reads this field each time it fills a row, so InitData must set it before it
    /// shows the list.
    /// </summary>
    private TeamDetail team = new();
    /// <summary>
    /// Null before the first InitData, which keeps the crown still when the list first opens.
    /// </summary>
    private string? coLeader;

    /// <summary>The member whose actions were opened last, and the row that the bubble points to.</summary>
    private (string Id, Column? Row)? lastOpened;

    public RecyclableAboutJoinTeamMembers(Community community) : base(0)
    {
        this.community = community;
        FillsWidth = true;
        FillsHeight = true;
        _recyclableScrollRect = Add(new RankedList<LBUserDetail>(
            Ui, Theme.Teal, (row, user) => TopPlayers_LBUserDetail.SetMember(community, row, user, team))
        {
            Chosen = OnClick,
            Empty = StateView.Waiting(Ui),
        });
    }

    public void InitData(TeamDetail shown)
    {
        // Has to be worked out before coLeader is overwritten below. A change from one co-leader
        // to another makes it true and animates the new one's crown. A demotion makes it true as
        // well, but the empty id has no row, so nothing moves.
        var hasNewCoLeader = coLeader is not null && shown.CoLeader != coLeader;
        team = shown;
        coLeader = shown.CoLeader;
        members = community.Social.AllTeams.GetTeamMembers(shown.TeamID);
        _recyclableScrollRect.Show(members, user => user.ID == community.Social.PlayerId);
        // After the list is filled again, the member may be in another row or in none, and the
        // bubble would point to somebody else. If there was no row at the press and there is none
        // now, null equals null and the bubble stays.
        if (lastOpened is { } opened && RowOf(opened.Id) != opened.Row) CloseActions();
        if (hasNewCoLeader) AnimateCrown(RowOf(shown.CoLeader));
    }

    public void RiseIn() => _recyclableScrollRect.List.RiseIn();

    private static void AnimateCrown(Column? row)
    {
        // A null row, as for a member who is scrolled out of view, or a row without a crown ends
        // the method here.
        if (row?.Tree().FirstOrDefault(node => node.Name == TopPlayers_LBUserDetail.Crown) is not { } crown) return;
        crown.Stretch = new(2.5f);
        crown.Begin().ScaleTo(1.3f, 0.7f, 0.2).Then().Grow(1, 0.25, AutoEase.BackOut);
    }

    /// <summary>
    /// Searches just the rows that are shown. Without a match, FirstOrDefault gives an empty entry
    /// whose Row is null. The index counts within members, so that list and the rows must come from
    /// the same InitData.
    /// </summary>
    private Column? RowOf(string id) => _recyclableScrollRect.List.Shown.FirstOrDefault(shown => members[shown.Index].ID == id).Row;

    private void OnClick(LBUserDetail user)
    {
        if (!community.Social.IsInReach) Ui.ShowNoInternet();
        else OpenKickPromotePopup(user);
    }

    private void OpenKickPromotePopup(LBUserDetail user)
    {
        lastOpened = (user.ID, RowOf(user.ID));
        var rights = TeamRoles.Rights(team, community.Social.PlayerId, user.ID);
        // Without a row, the bubble points to the list as a whole. For the leader or the player
        // themselves, Rights yields nothing, so no action buttons are passed.
        community.ShowUserActions(user, lastOpened.Value.Row ?? _recyclableScrollRect,
            [.. rights.Select(action => new UserActionButton(action, () => Do(action, user)))]);
    }

    // Called when the row that the bubble points to shows another member.
    private void CloseActions()
    {
        lastOpened = null;
        Ui.Bubble.HidePopUp();
    }

    private void Do(UserPossibleAction action, LBUserDetail user)
    {
        if (!community.CanActOnline()) return;
        // Rights yields only promote, demote and kick, so the last branch is the removal.
        if (action == UserPossibleAction.promote) PromoteBtnClick(user.ID);
        else if (action == UserPossibleAction.demote) DemoteBtnClick(user.ID);
        else KickBtnClick(user.ID);
    }

    private void PromoteBtnClick(string id) =>
        Await(TeamRoles.Appoint(community.Social, id, UserPossibleAction.promote), "User has been promoted by you", "You can't promote!");

    private void DemoteBtnClick(string id) =>
        Await(TeamRoles.Appoint(community.Social, id, UserPossibleAction.demote), "User has been demoted", "You can't demote!");

    private void KickBtnClick(string id) => Await(community.Social.TeamMembership.Dismiss(id), "User has been removed", "Team/NotAllowed");

    private void Await(Task<TeamResult> work, string done, string refused)
    {
        community.Await(work, result =>
        {
            // An appointment checks the rights again inside its write, so it can be refused
            // although the button was offered, for example when the roles changed in the meantime.
            if (result == TeamResult.NotAllowed) Ui.Toast(refused);
            // The player sees the list change before the chat opens.
            else if (community.ShowResult(result, done)) Ui.Stage.Clocks.Real.After(0.6, community.ChatButtonClick, Life);
        });
    }
}
