using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Data;

/// <summary>Opens the panels of teams and profiles that need data from the caches first.</summary>
public sealed partial class TeamPopups(Ui ui, SocialData social)
{
    /// <summary>The player's team. Null when they have none.</summary>
    public TeamDetail? GetCurrentTeam => social.AllTeams.GetTeamDetail(social.CurrentUser.User.TeamID);

    /// <summary>Opens the explanation of teams.</summary>
    public void i_BtnClick() => ui.PopupManager.WhichPopupOn(SelectPopup.InfoPopup, isOffOtherPopup: false);

    public void TeamIconClick()
    {
        if (GetCurrentTeam is { } team) SetDataAboutLeaveTeamPopup(team);
        else ui.Toast("Please Create Or Join Team!");
    }

    /// <summary>Opens the search with the top teams, or with the teams that the player's level allows.</summary>
    public void SearchClick(bool isChooseTopTeam)
    {
        var level = social.CurrentUser.User.ReachLevel;
        var teams = HelperFunctions.SortingAccordingToReachLevel(
            social.AllTeams.Teams.Values.Where(team => isChooseTopTeam || team.RequiredLevel <= level));
        if (teams.Count > 0) Show(SelectPopup.FindTeamPopup, (teams, isChooseTopTeam));
        else ui.Toast("No Records has been Found!");
    }

    /// <summary>Asks whether the player wants to leave their team for this one.</summary>
    public void SetDataChangeTeamPopup(TeamDetail team) => Show(SelectPopup.ChangeTeamPopup, team);

    public void SetDataAboutLeaveTeamPopup(TeamDetail team) => Show(SelectPopup.AboutLeaveTeamPopup, team);

    public void SetDataAboutJoinTeamPopup(TeamDetail team) =>
        When(social.LoadTeamUsers.LoadUsersData(team.MemberIds), _ => Show(SelectPopup.AboutJoinTeamPopup, team));

    public void SetDataAboutUserPopup(LBUserDetail user) =>
        When(social.APIHandler.LoadUserAndTeamsIfNotLoaded(canShowLoading: true), _ => Show(SelectPopup.AboutUserPopup, user));

    /// <summary>
    /// Leaves the player's team, for another one if given, and opens the next panel. On failure, a toast shows the reason.
    /// </summary>
    public void LeaveTeam(TeamDetail? newTeam = null, Action<TeamResult>? FinalAction = null)
    {
        if (social.TeamMembership.IsBusy) return;
        var cover = Cover();
        When(social.TeamMembership.LeaveTeam_JoinNewIfProvided(newTeam), result =>
        {
            cover.Dispose();
            if (result != TeamResult.Done) ShowFailure(result);
            else ui.PopupManager.WhichPopupOn(newTeam is null ? SelectPopup.CreateTeamPopup : SelectPopup.ChatPopup, isOffOtherPopup: true);
            FinalAction?.Invoke(result);
        });
    }

    /// <summary>Shows a toast with the reason why a change to a team's members failed.</summary>
    public void ShowFailure(TeamResult result) => ui.Toast(result switch
    {
        TeamResult.NotSignedIn => "Please log-In first!",
        TeamResult.Gone => "Team/IsGone",
        TeamResult.Full => "Team/IsFull",
        TeamResult.NotAllowed => "Team/NotAllowed",
        TeamResult.Busy => ToastMessage.PleaseWait,
        _ => ToastMessage.Offline,
    });

    /// <summary>Covers the screen while something loads, until the returned object is disposed.</summary>
    internal IDisposable Cover()
    {
        Life cover = new();
        ui.Loader.SetLoading(true);
        cover.AtEnd(() => ui.Loader.SetLoading(false));
        return cover;
    }

    private void Show<T>(SelectPopup kind, T shown) =>
        ui.PopupManager.WhichPopupOn<IShows<T>>(kind, isOffOtherPopup: false, popup => popup.SetData(shown));

    private void When<T>(Task<T> task, Action<T> then) => task.ThenWith(social.Life, ui.Game.Log, then);
}
