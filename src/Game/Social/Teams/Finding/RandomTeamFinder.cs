using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>Finds teams among those that are loaded, and opens one for a player who thinks of joining.</summary>
public sealed class RandomTeamFinder(Community community)
{
    private const int MostSuggested = 100;

    private AllTeams AllTeams => community.Social.AllTeams;

    /// <summary>Those that the player's level allows, the highest score first. Full ones come after all others.</summary>
    public List<TeamDetail> Suggested() => [.. HelperFunctions.SortingAccordingToReachLevel(
        AllTeams.Teams.Values.Where(team => team.RequiredLevel <= community.Game.MyDB.CurrentLevel))
        .OrderBy(team => team.IsFull).Take(MostSuggested)];

    /// <summary>Those whose name or id holds these very letters, in either case. Who is called exactly so comes first.</summary>
    public List<TeamDetail> SearchTeam(string key) => [.. AllTeams.Teams.Values.Where(team =>
        PlayerPieces.IsSubStringExist(team.TeamName, key) || PlayerPieces.IsSubStringExist(team.TeamID, key))
        .OrderByDescending(team => team.TeamName.Equals(key, StringComparison.OrdinalIgnoreCase))];

    /// <summary>Loads those of which <see cref="SearchTeam"/> is to choose.</summary>
    public async Task<bool> LoadMatches(string key) => await community.Social.TeamManager.GetTeamsFromServerByTeamName(key) is not null;

    /// <summary>Loads the teams that have been active, and some that the player could join.</summary>
    public async Task LoadSuggested()
    {
        var open = community.Social.TeamManager.FindJoinableTeams(0);
        await community.Social.AllTeamsListener.LoadLatestTeams();
        if (await open is [_, ..]) community.Game.Vexo_GameDelegates.RaiseOnUpdateLeaderBoardTeams();
    }

    /// <summary>Opens a team with room and more than so many members.</summary>
    /// <param name="otherwise">Where there is none, one of these that has room will do.</param>
    public void OnRandomButtonClick(int TeamMemberCount, IEnumerable<TeamDetail>? otherwise = null)
    {
        const string loading = "Loading Random Team...";
        if (!community.MayAct()) return;
        community.Await(AllTeams.GetRandomTeam(TeamMemberCount), team =>
        {
            if (team is null && otherwise?.Where(each => each.Member < APIHandler.MaxPlayersCountForTeam).ToList() is [_, ..] roomy)
                team = community.Game.DiceFor("Random team").Pick(roomy);
            if (team is null) community.Ui.Toast("No Team Found");
            else JoinClick(team, loading);
        }, loading);
    }

    /// <param name="loading">The key of what is said while its members are loaded.</param>
    public void JoinClick(TeamDetail team, string loading)
    {
        if (!community.MayAct()) return;
        if (team.TeamID == community.Me.TeamID) community.Ui.Toast("It's your Team!");
        else community.OpenTeam(team, loading);
    }
}
