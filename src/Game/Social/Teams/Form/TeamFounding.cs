using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>
/// Founds and changes a team. The coins are on this device and the team is in the cloud, so a note of the debt is stored first: however
/// the game ends or the line breaks, a team is paid for once, and no coins go without one.
/// </summary>
public sealed class TeamFounding(SocialData social, TeamsData data)
{
    /// <summary>Holds the id of the player who may have founded a team that he has not paid for.</summary>
    private const string DebtKey = "TeamFoundingDebt";

    public bool CanPay => Coins >= data.BalanceRequireToCreateTeam;

    /// <summary>A team that the player has begun to write down, and has turned away from.</summary>
    public TeamDetail? Draft { get; set; }

    private int Coins => social.Game.MyDB.GetRewardData(RewardTypes.Coin);

    private SPrefs Prefs => social.Game.SPrefs;

    private bool isFounding;

    public async Task<TeamResult> CreateTeam(TeamDetail wish)
    {
        if (isFounding) return TeamResult.Busy;
        if (social.PlayerId is not { } id) return TeamResult.NotSignedIn;
        if (!CanPay || social.CurrentUser.User.TeamID != "") return TeamResult.NotAllowed;
        isFounding = true;
        Prefs.SetString(DebtKey, id);
        var result = await social.TeamMembership.CreateTeam(wish);
        isFounding = false;
        if (result == TeamResult.Done) Pay();
        else await Settle();
        return result;
    }

    /// <summary>Where it is not known how a founding has ended: asks the cloud, and pays or forgets the debt.</summary>
    public async Task Settle()
    {
        if (isFounding || social.PlayerId is not { } id || Prefs.GetString(DebtKey) != id) return;
        if (await social.UserManager.FetchUser(id) is not { Value: { } me }) return;
        var team = await social.TeamManager.FetchTeam(me.TeamID);
        if (team.HasFailed || isFounding) return;
        if (team.Value?.Leader == id) Pay();
        else Prefs.DeleteKey(DebtKey);
    }

    /// <summary>Whether a form holds just what the team says.</summary>
    public static bool IsSame(TeamDetail one, TeamDetail other) => Settings(one) == Settings(other);

    /// <summary>Writes the five settings and nothing else, if the player leads the team at this moment.</summary>
    public async Task<TeamResult> Modify(string teamId, TeamDetail wish)
    {
        var found = await social.TeamManager.FetchTeam(teamId);
        if (found.Value is not { } team)
            return found.IsMissing ? TeamResult.Gone : TeamResult.Failed;
        if (team.Leader != social.PlayerId) return TeamResult.NotAllowed;
        if (team.IsPrivate && !wish.IsPrivate && !await social.Team_Chat_Operations.DeleteAllRequestToJoinMessages(teamId))
            return TeamResult.Failed;
        var leads = false;
        var isDone = await social.TeamManager.ChangeTeam(teamId, fresh =>
        {
            (fresh.TeamName, fresh.TeamDESC, fresh.TeamType, fresh.RequiredLevel, fresh.TeamIcon) = Settings(wish);
            return leads = fresh.Leader == social.PlayerId;
        });
        await social.TeamManager.FetchTeam(teamId);
        return !isDone ? TeamResult.Failed : leads ? TeamResult.Done : TeamResult.NotAllowed;
    }

    private static (string, string, string, int, int) Settings(TeamDetail team) =>
        (team.TeamName, team.TeamDESC, team.TeamType, team.RequiredLevel, team.TeamIcon);

    private void Pay()
    {
        if (Prefs.HasKey(DebtKey))
            social.Game.Rewards.Buy(Math.Min(Coins, data.BalanceRequireToCreateTeam), [], () => Prefs.DeleteKey(DebtKey));
    }
}
