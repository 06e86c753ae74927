using System.Globalization;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>A team's call for members in the global chat, and the rest between two of them.</summary>
public sealed class TeamInvitations(Community community)
{
    private const string Key = TeamChatModuleCommonStringKeys.User_InviteRequestRoot;

    /// <summary>Until the next may be posted. A stored moment that lies ahead comes from a wrong clock, and holds nobody up.</summary>
    public TimeSpan Left
    {
        get
        {
            var now = community.Game.Calendar.Now.Ticks;
            if (!long.TryParse(community.Game.SPrefs.GetString(Key, "-1"), CultureInfo.InvariantCulture, out var last)) return default;
            var rest = community.Data.TeammateRequestRestTimeInMinutes * TimeSpan.TicksPerMinute;
            return last < 1 || last > now ? default : new(Math.Max(0, last + rest - now));
        }
    }

    /// <summary>The rest begins only once it is posted.</summary>
    public async Task<bool> Post()
    {
        var (me, game) = (community.Me, community.Game);
        if (Left > TimeSpan.Zero || me.TeamID == "" || community.SendGlobalChatMessage is not { } send) return false;
        if (!await send(new(me.ID, community.Social.Now, (int)MessageType.RequestInviteToJoinTeam, me.TeamID))) return false;
        game.SPrefs.SetString(Key, game.Calendar.Now.Ticks.ToString(CultureInfo.InvariantCulture));
        return true;
    }
}
