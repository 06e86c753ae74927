using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>
/// Creates and changes teams. The coins are on this device and the team is in the cloud. A debt is therefore stored first, so that every
/// team is paid for exactly once, even if the game ends or the connection breaks.
/// </summary>
public sealed class TeamFounding(SocialData social, TeamsData data)
{
    /// <summary>Holds the id of a player who may have created a team without paying for it yet.</summary>
    private const string DebtKey = "TeamFoundingDebt";

    public bool CanPay => Coins >= data.BalanceRequireToCreateTeam;

    /// <summary>The new team that the player has begun to fill in.</summary>
    public TeamDetail? Draft { get; set; }

    private int Coins => social.Game.MyDB.GetRewardData(RewardTypes.Coin);

    private SPrefs Prefs => social.Game.SPrefs;

    private bool isFounding;

    public async Task<TeamResult> CreateTeam(TeamDetail settings)
    {
        if (isFounding) return TeamResult.Busy;
        if (social.PlayerId is not { } id) return TeamResult.NotSignedIn;
        if (!CanPay || social.CurrentUser.User.TeamID != "") return TeamResult.NotAllowed;
        isFounding = true;
        Prefs.SetString(DebtKey, id);
        var result = await social.TeamMembership.CreateTeam(settings);
        isFounding = false;
        if (result == TeamResult.Done) Pay();
        else await Settle();
        return result;
    }

    /// <summary>If it is unknown whether a team was created, asks the cloud, and then pays or cancels the debt.</summary>
    public async Task Settle()
    {
        if (isFounding || social.PlayerId is not { } id || Prefs.GetString(DebtKey) != id) return;
        if (await social.UserManager.FetchUser(id) is not { Value: { } me }) return;
        var team = await social.TeamManager.FetchTeam(me.TeamID);
        if (team.HasFailed || isFounding) return;
        if (team.Value?.Leader == id) Pay();
        else Prefs.DeleteKey(DebtKey);
    }

    /// <summary>Whether two teams have the same settings.</summary>
    public static bool IsSame(TeamDetail team, TeamDetail other) => Settings(team) == Settings(other);

    /// <summary>Changes only the five settings, and only if the player leads the team at this moment.</summary>
    public async Task<TeamResult> Modify(string teamId, TeamDetail settings)
    {
        var found = await social.TeamManager.FetchTeam(teamId);
        if (found.Value is not { } team) return found.IsMissing ? TeamResult.Gone : TeamResult.Failed;
        if (team.Leader != social.PlayerId) return TeamResult.NotAllowed;
        var becomesPublic = team.IsPrivate && !settings.IsPrivate;
        if (becomesPublic && !await social.Team_Chat_Operations.DeleteAllRequestToJoinMessages(teamId))
            return TeamResult.Failed;

        var isLeader = false;
        var hasRun = await social.TeamManager.ChangeTeam(teamId, fresh =>
        {
            (fresh.TeamName, fresh.TeamDESC, fresh.TeamType, fresh.RequiredLevel, fresh.TeamIcon) = Settings(settings);
            isLeader = fresh.Leader == social.PlayerId;
            return isLeader;
        });
        // The screens show the cached team, so it is reloaded.
        await social.TeamManager.FetchTeam(teamId);
        if (!hasRun) return TeamResult.Failed;
        return isLeader ? TeamResult.Done : TeamResult.NotAllowed;
    }

    private static (string, string, string, int, int) Settings(TeamDetail team) =>
        (team.TeamName, team.TeamDESC, team.TeamType, team.RequiredLevel, team.TeamIcon);

    private void Pay()
    {
        if (!Prefs.HasKey(DebtKey)) return;
        // Some of the coins may have been spent since the team was created.
        var price = Math.Min(Coins, data.BalanceRequireToCreateTeam);
        social.Game.Rewards.Buy(price, rewards: [], () => Prefs.DeleteKey(DebtKey));
    }
}
