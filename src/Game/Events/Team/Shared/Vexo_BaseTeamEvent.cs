using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>
/// An event that a team plays together. It has no document of its own: each member writes only their own record, and every game sums up the
/// members' records for itself.
/// </summary>
public abstract class Vexo_BaseTeamEvent : OnlineEvent
{
    public SocialData Social { get; }

    /// <summary>Raised when the standings or the waiting rewards may have changed.</summary>
    public Signal Changed { get; }

    /// <summary>Made-up members that a tester has added, kept until the game ends.</summary>
    public List<LBUserDetail> fakeLBUserDetails { get; } = [];

    public abstract int TeamMemeberRequired { get; }

    /// <summary>
    /// The record that the event's screen shows. A finished period with something left to show comes before the running one.
    /// </summary>
    public abstract TeamRecord? Record { get; }

    /// <summary>Whether <see cref="Record"/> belongs to a finished period.</summary>
    public abstract bool IsOver { get; }

    public TeamObstacle Obstacle => !Social.IsInReach ? TeamObstacle.Offline
        : Social.PlayerId is null ? TeamObstacle.NotSignedIn
        : TeamId == "" ? TeamObstacle.NoTeam
        : HasTooFewMembers ? TeamObstacle.TooFewMembers
        : TeamObstacle.None;

    // Members of a team need no win, because they can always see how their team is doing.
    public override int WinsNeeded
    {
        get
        {
            var hasNoTeam = Obstacle is TeamObstacle.NotSignedIn or TeamObstacle.NoTeam;
            return hasNoTeam && !HasClaimAvailable ? 1 : 0;
        }
    }

    /// <summary>Whether the event is running, and the player is online and signed in.</summary>
    public bool CanCollectReward => Timer.IsEventActiveAndUnlocked && Social.IsInReach && Social.PlayerId is not null;

    /// <summary>Whether the panel that explains the event has to come before its page.</summary>
    public virtual bool CanShowPanel => !IsOpenOnce;

    /// <summary>Unpaid rewards that the player earned with teams they have left.</summary>
    public RewardList OldTeamRewards => Store.Read<RewardList>(OldTeamRewardsKey) ?? [];

    protected LBUserDetail Me => Social.CurrentUser.User;

    /// <summary>Whether <see cref="Me"/> is the player's record from the cloud.</summary>
    protected bool IsLoaded => Me.ID == Social.PlayerId;

    /// <summary>The id of the player's team. Until the player's record is loaded, it is the last known id.</summary>
    protected string TeamId => IsLoaded ? Me.TeamID : Game.SPrefs.GetString(TeamChatModuleCommonStringKeys.CurrentUser_TeamID);

    /// <summary>Whether the team is too small. False while the team isn't loaded.</summary>
    protected virtual bool HasTooFewMembers => Social.AllTeams.GetTeamDetail(TeamId)?.MemberIds.Count < TeamMemeberRequired;

    private string OldTeamRewardsKey => $"{EventName}_PutBy";

    protected Vexo_BaseTeamEvent(Vexo_EventsStarterController events, SocialData social, string eventName) : base(events, eventName)
    {
        Social = social;
        Changed = new(Game.Log, nameof(Changed));
        Game.CloudSave.UserData.Follow(EventName, texts: [OldTeamRewardsKey]);
    }

    /// <summary>
    /// Fetches data that isn't updated by itself, and the final standings of a finished period. Returns false if that has to be tried
    /// again.
    /// </summary>
    public abstract Task<bool> Refresh();

    /// <summary>Updates the record from the team's loaded data.</summary>
    public abstract void UpdatedMembers();

    /// <summary>Called when the panel that explains the event has been shown.</summary>
    public virtual void OnPanelShown() => IsOpenOnceCalled();

    public Granted? ClaimOldTeamRewards()
    {
        if (OldTeamRewards is not { Count: > 0 } due) return null;
        return Game.Rewards.Claim(due, isDue: () => true, () =>
        {
            // Another device may have paid these rewards before it knew that the player had left the team. Both payments name the same
            // deed, so only one counts.
            NameDeed();
            ClearOldTeamRewards();
        });
    }

    protected void AddOldTeamRewards(RewardList rewards)
    {
        if (rewards.Count > 0) Store.Write(OldTeamRewardsKey, RewardList.Of([.. OldTeamRewards, .. rewards]).Summed());
    }

    protected void ClearOldTeamRewards()
    {
        Game.SPrefs.DeleteKey(OldTeamRewardsKey);
        Announce();
    }

    protected void Announce() => Game.SPrefs.AfterWrite(() =>
    {
        SetStatus();
        Changed.Raise();
    });
}
