using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Competitive;

/// <summary>An event in which the player is ranked in a group of made-up rivals, as its screens see it.</summary>
public abstract class Contest(Vexo_EventsStarterController events, string eventName) : Vexo_IBasicEvent(events, eventName)
{
    /// <summary>Whoever has fewer levels left than these is asked into no contest that pays by points.</summary>
    public const int FewestLevels = 5;

    /// <summary>A prize that was won on one device weighs more than what was started on another.</summary>
    internal const int PrizeWeight = 10;

    /// <summary>The oldest result that the player has not seen, or else the group of this period. Null: he has yet to start.</summary>
    public abstract Standings? Table { get; }

    /// <summary>Whether this period has a group.</summary>
    public abstract bool HasDataKey { get; }

    /// <summary>What starting now would bring.</summary>
    public virtual RewardList StartReward => [];

    /// <summary>Fewer points than these win nothing.</summary>
    public virtual int MinUserScoreForReward => 1;

    /// <summary>There is a result to look at, with a prize or without.</summary>
    public override bool HasClaimAvailable => Table is { Prize.Count: > 0 } or { IsEventFinished: true, Player.IsClaimed: false };

    public override int WinsNeeded => Table is null ? FewestLevels : 0;

    public override RewardList PendingRewards => Table?.Prize ?? [];

    protected override bool HasNewsFeedClaim => PendingRewards.Count > 0;

    /// <summary>What a place, from 1, is paid; nothing for most.</summary>
    public abstract RewardList RewardsOf(int place);

    /// <summary>How a place is written on its button; 0 is none.</summary>
    public virtual string RankText(int place) => place > 0 ? $"{place}" : "-";

    /// <summary>Makes this period's group and pays the <see cref="StartReward"/>, in one write. Null when there is one already.</summary>
    public abstract Granted? ActivateEvent();

    /// <summary>Changes the player's score; it never falls below 0.</summary>
    public abstract void AddScore(int points);

    /// <summary>A screen has shown this period's table: it is stored as it stands.</summary>
    public abstract void SaveDataKey();

    /// <summary>The player has left this table. If it is finished and owes him nothing, it is forgotten.</summary>
    public abstract void CheckForClearData(Standings seen);

    /// <summary>This period starts over.</summary>
    public abstract void ClearDataKey();
}
