using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>A team's call for members in the global chat, and the rest between two of them.</summary>
public sealed class TeamInvitations(Community community)
{
    /// <summary>Until the next may be posted.</summary>
    public TimeSpan Left => teammateRequestTimer.Left;

    private readonly AskHeartTimer teammateRequestTimer = new(community.Game, TeamChatModuleCommonStringKeys.User_InviteRequestRoot,
        TimeSpan.FromMinutes(community.Data.TeammateRequestRestTimeInMinutes));

    /// <summary>The rest begins only once it is posted.</summary>
    public async Task<bool> Post()
    {
        var me = community.Me;
        if (Left > TimeSpan.Zero || me.TeamID == "" || community.SendGlobalChatMessage is not { } send) return false;
        if (!await send(new(me.ID, community.Social.Now, (int)MessageType.RequestInviteToJoinTeam, me.TeamID))) return false;
        teammateRequestTimer.ResetTimer();
        return true;
    }
}
