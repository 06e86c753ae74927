using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>A team's invitations in the global chat, and the cooldown between them.</summary>
public sealed class TeamInvitations(Community community)
{
    /// <summary>The time until the next invitation can be posted.</summary>
    public TimeSpan Left => teammateRequestTimer.Left;

    private readonly AskHeartTimer teammateRequestTimer = new(community.Game, TeamChatModuleCommonStringKeys.User_InviteRequestRoot,
        TimeSpan.FromMinutes(community.Data.TeammateRequestRestTimeInMinutes));

    /// <summary>Posts an invitation. The cooldown begins only once that has succeeded.</summary>
    public async Task<bool> Post()
    {
        var me = community.Me;
        if (Left > TimeSpan.Zero || me.TeamID == "" || community.SendGlobalChatMessage is not { } send) return false;
        if (!await send(new(me.ID, community.Social.Now, (int)MessageType.RequestInviteToJoinTeam, me.TeamID))) return false;
        teammateRequestTimer.ResetTimer();
        return true;
    }
}
