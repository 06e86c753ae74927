using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>
/// An event in which a team plays together. It has no document of its own: each member writes only his own record, and every game
/// sums up the members' records for itself.
/// </summary>
public abstract class Vexo_BaseTeamEvent : OnlineEvent
{
    public SocialData Social { get; }

    /// <summary>Its standings or its claims may be others.</summary>
    public Signal Changed { get; }

    /// <summary>Made-up members, which a tester has added to the lists until the game ends.</summary>
    public List<LBUserDetail> fakeLBUserDetails { get; } = [];

    public abstract int TeamMemeberRequired { get; }

    /// <summary>What its screen shows: a period that is over while that has something to say, or else the one that runs.</summary>
    public abstract TeamRecord? Record { get; }

    /// <summary>Whether <see cref="Record"/> is of a period that is over.</summary>
    public abstract bool IsOver { get; }

    public TeamObstacle Obstacle => !Social.IsInReach ? TeamObstacle.Offline
        : Social.PlayerId is null ? TeamObstacle.NotSignedIn
        : TeamId == "" ? TeamObstacle.NoTeam
        : HasTooFewMembers ? TeamObstacle.TooFewMembers : TeamObstacle.None;

    // Whoever has a team can still see how it fares.
    public override int WinsNeeded => Obstacle is TeamObstacle.NotSignedIn or TeamObstacle.NoTeam && !HasClaimAvailable ? 1 : 0;

    /// <summary>It runs, and the player can be seen by his team.</summary>
    public bool CanCollectReward => Timer.IsEventActiveAndUnlocked && Social.IsInReach && Social.PlayerId is not null;

    /// <summary>Whether the popup that explains it has to come before its page.</summary>
    public virtual bool CanShowPanel => !IsOpenOnce;

    /// <summary>What the player had earned with a team when he left it.</summary>
    public RewardList PutBy => Store.Read<RewardList>(PutByKey) ?? [];

    protected LBUserDetail Me => Social.CurrentUser.User;

    /// <summary>Whether <see cref="Me"/> is the player's record from the cloud.</summary>
    protected bool IsLoaded => Me.ID == Social.PlayerId;

    /// <summary>Without a connection, the one that he was last seen in.</summary>
    protected string TeamId => IsLoaded ? Me.TeamID : Game.SPrefs.GetString(TeamChatModuleCommonStringKeys.CurrentUser_TeamID);

    /// <summary>False while the team is not loaded.</summary>
    protected virtual bool HasTooFewMembers => Social.AllTeams.GetTeamDetail(TeamId)?.MemberIds.Count < TeamMemeberRequired;

    private string PutByKey => $"{EventName}_PutBy";

    protected Vexo_BaseTeamEvent(Vexo_EventsStarterController events, SocialData social, string eventName) : base(events, eventName)
    {
        Social = social;
        Changed = new(Game.Log, nameof(Changed));
        Game.CloudSave.UserData.Follow(EventName, texts: [PutByKey]);
    }

    /// <summary>Fetches what is not kept current by itself, and the last standings of a period that is over. False: try later.</summary>
    public abstract Task<bool> Refresh();

    /// <summary>Takes in what is loaded of the team now.</summary>
    public abstract void UpdatedMembers();

    /// <summary>The popup that explains it has been shown.</summary>
    public virtual void OnPanelShown() => IsOpenOnceCalled();

    public Granted? ClaimPutBy() => PutBy is { Count: > 0 } due ? Game.Rewards.Claim(due, () => true, () =>
    {
        // Another device may have claimed the same before it knew that the player has left.
        NameDeed();
        ForgetPutBy();
    }) : null;

    protected void AddToPutBy(RewardList rewards)
    {
        if (rewards.Count > 0) Store.Write(PutByKey, RewardList.Of([.. PutBy, .. rewards]).Summed());
    }

    protected void ForgetPutBy()
    {
        Game.SPrefs.DeleteKey(PutByKey);
        Announce();
    }

    protected void Announce() => Game.SPrefs.AfterWrite(() =>
    {
        SetStatus();
        Changed.Raise();
    });
}
