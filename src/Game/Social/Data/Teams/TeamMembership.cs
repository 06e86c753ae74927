using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// Joining and leaving teams. Each change is one transaction that covers the team, the player and the notice in the chat. So a membership
/// is never half done, and two players can't take the same last place.
/// </summary>
public sealed class TeamMembership(SocialData social)
{
    public bool IsBusy { get; private set; }

    private LBUserDetail Me => social.CurrentUser.User;

    private Team_Chat_Operations Chat => social.Team_Chat_Operations;

    /// <summary>Creates a team with the player as its leader.</summary>
    /// <param name="settings">The name, description, badge, type and required level of the new team.</param>
    public Task<TeamResult> CreateTeam(TeamDetail settings) => Run(async change =>
    {
        if (await UserManager.Read(change, Me.ID) is not { TeamID: "" } me) return TeamResult.NotAllowed;
        var team = new TeamDetail
        {
            Leader = me.ID,
            Country = social.Country,
            LastUpdateTime = social.Now,
            TeamName = settings.TeamName,
            TeamDESC = settings.TeamDESC,
            TeamIcon = settings.TeamIcon,
            TeamType = settings.TeamType,
            RequiredLevel = settings.RequiredLevel,
        };
        do team.TeamID = social.AllTeams.GetUniqueId();
        while (await TeamManager.Read(change, team.TeamID) is not null);

        team.AddMember(me);
        social.TeamManager.AddNewTeamToServer(change, team);
        Move(change, me, team.TeamID);
        await social.MessageSendHalper.SendCreateTeamMessage(change, me, team.TeamID);
        return TeamResult.Done;
    });

    /// <summary>
    /// Leaves the player's team, if they have one, and joins a public one, if given. When the last member leaves, the team is deleted. When
    /// the leader leaves, the co-leader takes over, or else the member with the highest level.
    /// </summary>
    public async Task<TeamResult> LeaveTeam_JoinNewIfProvided(TeamDetail? newTeam = null)
    {
        if (IsBusy) return TeamResult.Busy;
        social.APIHandler.IsUserLeaveTeam = true;
        var result = await Run(async change =>
        {
            if (await UserManager.Read(change, Me.ID) is not { } me) return TeamResult.Gone;
            if (me.TeamID == (newTeam?.TeamID ?? "")) return TeamResult.Done;
            var next = newTeam is null ? null : await TeamManager.Read(change, newTeam.TeamID);
            if (newTeam is not null && Refusal(next, me, isInvited: false) is { } refusal) return refusal;

            var old = await TeamManager.Read(change, me.TeamID);
            if (old?.MemberIds.Contains(me.ID) == true && !await Leave(change, old, me)) return TeamResult.Failed;
            if (next is not null) await Enter(change, next, me);
            else Move(change, me, "");
            return TeamResult.Done;
        });
        social.APIHandler.IsUserLeaveTeam = false;
        return result;
    }

    /// <summary>Accepts a player who has asked to join. Only for the leader.</summary>
    public Task<TeamResult> Admit(string userId) => Govern(userId, async (change, team, user) =>
    {
        if (team.Leader != Me.ID) return TeamResult.NotAllowed;
        if (user is not { TeamID: "" }) return TeamResult.Gone;
        if (Refusal(team, user, isInvited: true) is { } refusal) return refusal;
        await Enter(change, team, user);
        return TeamResult.Done;
    });

    /// <summary>Removes a member. Only for the leader and the co-leader.</summary>
    public Task<TeamResult> Dismiss(string userId) => Govern(userId, async (change, team, user) =>
    {
        if (userId == team.Leader || userId == Me.ID) return TeamResult.NotAllowed;
        if (!team.MemberIds.Contains(userId)) return TeamResult.Gone;
        await Leave(change, team, user ?? new() { ID = userId });
        if (user?.TeamID == team.TeamID) Move(change, user, "");
        return TeamResult.Done;
    });

    /// <summary>
    /// Removes the player's team from their record if the team doesn't exist or doesn't list them. Returns false if that can't be checked.
    /// </summary>
    internal Task<bool> ClearTeamIfNotMember(string teamId) => social.Change(async change =>
    {
        if (social.PlayerId is not { } id || await UserManager.Read(change, id) is not { } me || me.TeamID != teamId) return;
        var isMember = (await TeamManager.Read(change, teamId))?.MemberIds.Contains(id) == true;
        if (!isMember) Move(change, me, "");
    });

    internal async Task Enter(Transaction change, TeamDetail team, LBUserDetail user)
    {
        team.AddMember(user);
        social.TeamManager.Write(change, team);
        Move(change, user, team.TeamID);
        await social.MessageSendHalper.SendJoinedMessage(change, user, team.TeamID);
    }

    /// <summary>
    /// Removes a member from a team's list, and deletes the team if it is then empty. The caller changes the player's own record.
    /// </summary>
    /// <returns>False if an empty team can't be deleted, because its chat can't be fetched.</returns>
    internal async Task<bool> Leave(Transaction change, TeamDetail team, LBUserDetail user)
    {
        team.RemoveMember(user);
        if (team.Member == 0)
        {
            // The chat is deleted with the team. Only a leader can delete what others have written.
            var isLeader = team.Leader == user.ID;
            var senders = await (isLeader ? Chat.FindSendersToDelete(team.TeamID) : Chat.FindSenders(team.TeamID));
            TeamManager.Delete(change, team.TeamID, senders?.Where(sender => isLeader || sender.Id == user.ID) ?? []);
            return senders is not null;
        }
        if (team.Leader == user.ID)
        {
            await social.LoadTeamUsers.LoadUsersData(team.MemberIds);
            team.Leader = team.MemberIds.Contains(team.CoLeader) ? team.CoLeader
                : team.MemberIds.MaxBy(id => social.AllUsers.GetUserDetail(id)?.ReachLevel ?? -1)!;
            team.CoLeader = "";
        }
        social.TeamManager.Write(change, team);
        await social.MessageSendHalper.SendLeftTeamMessage(change, user, team.TeamID);
        return true;
    }

    /// <summary>Changes the team in a player's record.</summary>
    internal void Move(Transaction change, LBUserDetail user, string teamId)
    {
        user.TeamID = teamId;
        user.Request = 0;
        user.TeamTournamentScore = 0;
        user.TeamTreasureScore = 0;
        social.UserManager.Write(change, user);
    }

    /// <summary>The reason why a player can't join a team. Null if they can.</summary>
    private static TeamResult? Refusal(TeamDetail? team, LBUserDetail user, bool isInvited) =>
        team is null || team.IsTeamEmpty ? TeamResult.Gone
        : team.IsFull ? TeamResult.Full
        : !isInvited && (team.IsPrivate || user.ReachLevel < team.RequiredLevel) ? TeamResult.NotAllowed : null;

    /// <summary>Runs a change to another player's membership. Only for the leader and the co-leader of the team.</summary>
    private Task<TeamResult> Govern(string userId, Func<Transaction, TeamDetail, LBUserDetail?, Task<TeamResult>> decide) =>
        Run(async change =>
        {
            if (await TeamManager.Read(change, Me.TeamID) is not { } team) return TeamResult.Gone;
            if (team.Leader != Me.ID && team.CoLeader != Me.ID) return TeamResult.NotAllowed;
            var user = await UserManager.Read(change, userId);
            return await decide(change, team, user);
        });

    /// <summary>Runs a change of membership, and then updates the caches.</summary>
    private async Task<TeamResult> Run(Func<Transaction, Task<TeamResult>> decide)
    {
        if (!social.IsInReach) return TeamResult.Failed;
        if (Me.ID != social.PlayerId) return TeamResult.NotSignedIn;
        if (IsBusy) return TeamResult.Busy;
        IsBusy = true;
        try
        {
            var result = TeamResult.Failed;
            var oldTeamId = Me.TeamID;
            await social.UserManager.UpdatedUserIfRequire();
            var status = await social.Cloud.Change(async change =>
            {
                result = await decide(change);
                if (result != TeamResult.Done) change.Discard();
            });
            if (status != CloudStatus.Done) return status == CloudStatus.Refused ? TeamResult.NotAllowed : TeamResult.Failed;

            await social.UserManager.GetUserFromServerByID(Me.ID);
            foreach (var id in new[] { oldTeamId, Me.TeamID }.Distinct()) await social.TeamManager.FetchTeam(id);
            await social.LoadTeamUsers.LoadUsersOfTeam(Me.TeamID);
            social.AllUsersListener.UpdateListeners();
            return result;
        }
        finally
        {
            IsBusy = false;
        }
    }
}
