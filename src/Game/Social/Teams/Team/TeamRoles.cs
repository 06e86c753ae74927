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
    public static IEnumerable<UserPossibleAction> Rights(TeamDetail team, string? who, string whom)
    {
        if (string.IsNullOrEmpty(who) || whom == who || whom == team.Leader || !team.MemberIds.Contains(whom)) yield break;
        if (who == team.Leader) yield return whom == team.CoLeader ? UserPossibleAction.demote : UserPossibleAction.promote;
        if (who == team.Leader || who == team.CoLeader) yield return UserPossibleAction.kick;
    }

    /// <summary>Promotes or demotes a member, and posts the notices in the same write. A replaced co-leader is demoted first.</summary>
    public static async Task<TeamResult> Appoint(SocialData social, string userId, UserPossibleAction action)
    {
        var teamId = social.CurrentUser.User.TeamID;
        var result = TeamResult.Failed;
        if (!await social.Change(async change => result = await Decide(change))) return TeamResult.Failed;
        await social.TeamManager.FetchTeam(teamId);
        return result;

        async Task<TeamResult> Decide(Transaction change)
        {
            if (await TeamManager.Read(change, teamId) is not { } team || !team.MemberIds.Contains(userId)) return TeamResult.Gone;
            if (!Rights(team, social.PlayerId, userId).Contains(action)) return TeamResult.NotAllowed;
            if (team.MemberIds.Contains(team.CoLeader) && await UserManager.Read(change, team.CoLeader) is { } former)
                await social.MessageSendHalper.SendDemoteMessage(change, former, teamId);
            team.CoLeader = action == UserPossibleAction.promote ? userId : "";
            if (team.CoLeader != "" && await UserManager.Read(change, userId) is { } next)
                await social.MessageSendHalper.SendPromoteMessage(change, next, teamId);
            social.TeamManager.Write(change, team);
            return TeamResult.Done;
        }
    }
}
