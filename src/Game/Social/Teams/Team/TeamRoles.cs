using Dornapel.Game.Social.Data;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Teams;

/// <summary>The members' rights over each other, and the appointment of the co-leader.</summary>
public static class TeamRoles
{
    /// <summary>
    /// Returns a member's rights over another one. The leader may promote, demote and remove members, and the co-leader may remove them.
    /// Nobody has rights over the leader or over themselves.
    /// </summary>
    public static IEnumerable<UserPossibleAction> Rights(TeamDetail team, string? actorId, string memberId)
    {
        if (string.IsNullOrEmpty(actorId) || memberId == actorId || memberId == team.Leader) yield break;
        if (!team.MemberIds.Contains(memberId)) yield break;
        if (actorId == team.Leader) yield return memberId == team.CoLeader ? UserPossibleAction.demote : UserPossibleAction.promote;
        if (actorId == team.Leader || actorId == team.CoLeader) yield return UserPossibleAction.kick;
    }

    /// <summary>Promotes or demotes a member, and posts the notices in the same write. A replaced co-leader is demoted first.</summary>
    public static async Task<TeamResult> Appoint(SocialData social, string userId, UserPossibleAction action)
    {
        var teamId = social.CurrentUser.User.TeamID;
        var result = TeamResult.Failed;
        var isStored = await social.Change(async change => result = await Decide(change));
        if (!isStored) return TeamResult.Failed;
        // The screens show the cached team, so it is reloaded.
        await social.TeamManager.FetchTeam(teamId);
        return result;

        async Task<TeamResult> Decide(Transaction change)
        {
            if (await TeamManager.Read(change, teamId) is not { } team || !team.MemberIds.Contains(userId)) return TeamResult.Gone;
            if (!Rights(team, social.PlayerId, userId).Contains(action)) return TeamResult.NotAllowed;

            if (team.MemberIds.Contains(team.CoLeader) && await UserManager.Read(change, team.CoLeader) is { } oldCoLeader)
                await social.MessageSendHalper.SendDemoteMessage(change, oldCoLeader, teamId);

            team.CoLeader = action == UserPossibleAction.promote ? userId : "";
            if (team.CoLeader != "" && await UserManager.Read(change, userId) is { } newCoLeader)
                await social.MessageSendHalper.SendPromoteMessage(change, newCoLeader, teamId);

            social.TeamManager.Write(change, team);
            return TeamResult.Done;
        }
    }
}
