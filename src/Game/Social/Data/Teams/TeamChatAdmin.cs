using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>Changes that only staff can make, to any team or player. Each is one transaction, except deleting several teams.</summary>
public sealed class TeamChatAdmin(SocialData social)
{
    private TeamMembership Members => social.TeamMembership;

    /// <summary>Makes a player the leader of a team. A player without a team joins that team first.</summary>
    public Task<bool> ChangeTeamLeader_OnlyAdmin(string Admin_TeamId, string Admin_UserId) =>
        Change(Admin_TeamId, Admin_UserId, async (change, team, user) =>
    {
        team.Leader = Admin_UserId;
        if (team.CoLeader == Admin_UserId) team.CoLeader = "";
        // Add also stores the team.
        if (!team.MemberIds.Contains(Admin_UserId)) return await Add(change, team, user);
        social.TeamManager.Write(change, team);
        return true;
    });

    public Task<bool> AddUserInTeam_OnlyAdmin(string Admin_TeamId, string Admin_UserId) => Change(Admin_TeamId, Admin_UserId, Add);

    public Task<bool> RemoveUserFromTeam_OnlyAdmin(string Admin_TeamId, string Admin_UserId) =>
        Change(Admin_TeamId, Admin_UserId, async (change, team, user) =>
    {
        if (!team.MemberIds.Contains(Admin_UserId) || !await Members.Leave(change, team, user)) return false;
        // By mistake, a team may list a player whose own record names another team.
        if (user.TeamID == Admin_TeamId) Members.Move(change, user, teamId: "");
        return true;
    });

    /// <summary>Deletes a player's public record, and removes them from their team. Their save and accounts stay.</summary>
    public async Task<bool> DeleteUser(string id)
    {
        var isDone = false;
        var isStored = await social.Change(async change =>
        {
            isDone = await LeaveOwnTeam(change, id);
            if (isDone) change.Delete(DocumentPaths.GetLBUserData(id));
            else change.Discard();
        });
        return isStored && isDone;
    }

    /// <summary>Deletes the teams that have no members or a wrong id. Returns their number, or null if it stopped at an error.</summary>
    public Task<int?> DeleteNulliDTeams() =>
        Delete(team => new TeamDetail(team).IsTeamEmpty || team.Text(TeamDetail.TeamID_Path) != team.Id);

    /// <summary>Deletes all teams and their chats. Returns their number, or null if it stopped at an error.</summary>
    public Task<int?> DeleteAllTeams() => Delete(_ => true);

    private async Task<int?> Delete(Func<Document, bool> isToDelete)
    {
        var count = 0;
        var isComplete = await social.Cloud.Walk(DocumentPaths.GetLBTeamPath, async team =>
        {
            if (!isToDelete(team)) return true;
            count++;
            return await social.TeamManager.DeleteTeamFromServer(team.Id);
        });
        return isComplete ? count : null;
    }

    /// <summary>Removes a player from their team, if they have one. Returns false if that failed or there is no such player.</summary>
    private async Task<bool> LeaveOwnTeam(Transaction change, string userId)
    {
        if (await UserManager.Read(change, userId) is not { } user) return false;
        if (await TeamManager.Read(change, user.TeamID) is not { } team || !team.MemberIds.Contains(userId)) return true;
        return await Members.Leave(change, team, user);
    }

    private async Task<bool> Add(Transaction change, TeamDetail team, LBUserDetail user)
    {
        if (user.TeamID != "" || team.IsFull) return false;
        await Members.Enter(change, team, user);
        return true;
    }

    private async Task<bool> Change(
        string Admin_TeamId, string Admin_UserId, Func<Transaction, TeamDetail, LBUserDetail, Task<bool>> decide)
    {
        var isDone = false;
        var isStored = await social.Change(async change =>
        {
            isDone = await TeamManager.Read(change, Admin_TeamId) is { } team && await UserManager.Read(change, Admin_UserId) is { } user
                && await decide(change, team, user);
            if (!isDone) change.Discard();
        });
        return isStored && isDone;
    }
}
