using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Competitive;

/// <summary>An event that ranks the player in a group of made-up rivals. This is the part that its screens use.</summary>
public abstract class Contest(Vexo_EventsStarterController events, string eventName) : Vexo_IBasicEvent(events, eventName)
{
    /// <summary>A contest by points is offered only if at least this many levels are left.</summary>
    public const int MinLevelsLeft = 5;

    /// <summary>A prize counts as this many payments, so that it takes precedence over a group that another device has started.</summary>
    internal const int PrizeWeight = 10;

    /// <summary>
    /// The oldest result that the player hasn't seen, or else the group of this period. Null if the player hasn't joined.
    /// </summary>
    public abstract Standings? Table { get; }

    /// <summary>Whether this period has a group.</summary>
    public abstract bool HasDataKey { get; }

    /// <summary>The rewards for joining now.</summary>
    public virtual RewardList StartReward => [];

    /// <summary>The minimum score for a reward.</summary>
    public virtual int MinUserScoreForReward => 1;

    /// <summary>Whether there is a result to see, with or without a prize.</summary>
    public override bool HasClaimAvailable => Table is { Prize.Count: > 0 } or { IsEventFinished: true, Player.IsClaimed: false };

    public override int WinsNeeded => Table is null ? MinLevelsLeft : 0;

    public override RewardList PendingRewards => Table?.Prize ?? [];

    protected override bool HasNewsFeedClaim => PendingRewards.Count > 0;

    /// <summary>The rewards of a place, counted from 1. Most places have none.</summary>
    public abstract RewardList RewardsOf(int place);

    /// <summary>The text for a place on the event's button. 0 means no place.</summary>
    public virtual string RankText(int place) => place > 0 ? $"{place}" : "-";

    /// <summary>
    /// Creates this period's group and pays the <see cref="StartReward"/> in one write. Returns null if there is already a group.
    /// </summary>
    public abstract Granted? ActivateEvent();

    /// <summary>Adds to the player's score, which never falls below 0.</summary>
    public abstract void AddScore(int points);

    /// <summary>Stores this period's table after a screen has shown it.</summary>
    public abstract void SaveDataKey();

    /// <summary>Called when the player closes this table. Deletes it if it is finished and there is nothing to claim.</summary>
    public abstract void CheckForClearData(Standings seen);

    /// <summary>Deletes this period's group, so that the player can join again.</summary>
    public abstract void ClearDataKey();
}
