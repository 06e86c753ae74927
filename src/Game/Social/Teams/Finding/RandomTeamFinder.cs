using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>Searches the teams that are loaded, and opens one for a player who may want to join.</summary>
public sealed class RandomTeamFinder(Community community)
{
    private const int MaxSuggested = 100;

    private AllTeams AllTeams => community.Social.AllTeams;

    /// <summary>The teams that the player's level allows, the highest score first and full ones last.</summary>
    public List<TeamDetail> Suggested() => [.. HelperFunctions.SortingAccordingToReachLevel(
        AllTeams.Teams.Values.Where(team => team.RequiredLevel <= community.Game.MyDB.CurrentLevel))
        .OrderBy(team => team.IsFull).Take(MaxSuggested)];

    /// <summary>Finds teams by any part of their name or id, ignoring case. Teams with exactly this name come first.</summary>
    public List<TeamDetail> SearchTeam(string key) => [.. AllTeams.Teams.Values.Where(team =>
        PlayerPieces.IsSubStringExist(team.TeamName, key) || PlayerPieces.IsSubStringExist(team.TeamID, key))
        .OrderByDescending(team => team.TeamName.Equals(key, StringComparison.OrdinalIgnoreCase))];

    /// <summary>Loads the teams that <see cref="SearchTeam"/> will search.</summary>
    public async Task<bool> LoadMatches(string key) => await community.Social.TeamManager.GetTeamsFromServerByTeamName(key) is not null;

    /// <summary>Loads the recently active teams, and some that the player could join.</summary>
    public async Task LoadSuggested()
    {
        // Both lists are loaded at the same time.
        var loadingJoinable = community.Social.TeamManager.FindJoinableTeams(teamMinMemberCount: 0);
        await community.Social.AllTeamsListener.LoadLatestTeams();
        if (await loadingJoinable is [_, ..]) community.Game.Vexo_GameDelegates.RaiseOnUpdateLeaderBoardTeams();
    }

    /// <summary>Opens a random team that has room and more than <paramref name="TeamMemberCount"/> members.</summary>
    /// <param name="otherwise">Teams to choose from if there is no such team. They may have fewer members.</param>
    public void OnRandomButtonClick(int TeamMemberCount, IEnumerable<TeamDetail>? otherwise = null)
    {
        const string loading = "Loading Random Team...";
        if (!community.CanActOnline()) return;
        community.Await(AllTeams.GetRandomTeam(TeamMemberCount), team =>
        {
            team ??= PickWithRoom(otherwise ?? []);
            if (team is null) community.Ui.Toast("No Team Found");
            else JoinClick(team, loading);
        }, loading);
    }

    /// <summary>Opens the page of a team, where the player can join it.</summary>
    /// <param name="loading">The key of the text shown while the members are loaded.</param>
    public void JoinClick(TeamDetail team, string loading)
    {
        if (!community.CanActOnline()) return;
        if (team.TeamID == community.Me.TeamID) community.Ui.Toast("It's your Team!");
        else community.OpenTeam(team, loading);
    }

    private TeamDetail? PickWithRoom(IEnumerable<TeamDetail> teams)
    {
        var withRoom = teams.Where(team => team.Member < APIHandler.MaxPlayersCountForTeam).ToList();
        return withRoom is [] ? null : community.Game.DiceFor("Random team").Pick(withRoom);
    }
}
