namespace Dornapel.Game.Social.Data;

/// <summary>The player's team, and their role in it.</summary>
public sealed partial class CurrentTeam(SocialData social)
{
    /// <summary>The cached record. Empty while the player has no team.</summary>
    public TeamDetail Team => social.AllTeams.GetTeamDetail(Me.TeamID) ?? new();

    public bool IsJoinedTheTeam => Team.TeamID != "";

    public bool I_Am_TeamLeader => Me.ID != "" && Team.Leader == Me.ID;

    public bool I_Am_CoTeamLeader => Me.ID != "" && Team.CoLeader == Me.ID;

    public int GetOnlineTeamMembersCount => Team.MemberIds.Count(social.AllUsers.IsUserOnline);

    private LBUserDetail Me => social.CurrentUser.User;

    private (string TeamId, string Country) lastWritten;

    /// <summary>
    /// Sets the team's country to its leader's. Each country is written only once in a run. Otherwise, two of the leader's devices in
    /// different countries would keep overwriting each other.
    /// </summary>
    public void UpdateTeam()
    {
        if (!I_Am_TeamLeader || Team.Country == social.Country || lastWritten == (Team.TeamID, social.Country)) return;
        lastWritten = (Team.TeamID, social.Country);
        Team.Country = social.Country;
        social.Run(social.TeamManager.UpdateTeamToServer(Team));
    }
}
