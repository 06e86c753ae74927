using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The chef battle as an event of the calendar. It counts won levels for the duel, and pays the prize.</summary>
public sealed partial class Vexo_ChefBattleEvent : OnlineEvent
{
    public const string Token = "races/BattleBolt";

    public Vexo_ChefBattleController Controller { get; }

    public BattleCloudRecord CloudRecord { get; }

    public override bool IsOffered => base.IsOffered || Controller.eventState == EventState.Running;

    public override EndTime EndsAt => Controller.Duel switch
    {
        null => base.EndsAt,
        { State: EventState.Running } duel => duel.EndsAt,
        _ => EndTime.NotRunning,
    };

    public override bool HasClaimAvailable => Controller.eventState is EventState.Win or EventState.Loss;

    public override int WinsNeeded => Controller.Duel is null ? Controller.WinsNeeded : 0;

    public override bool UnlockedEventCondition =>
        HasClaimAvailable || CheckIsClaimedReward || GetRecord() is not null || CloudRecord.WasMatchOnGoing;

    /// <summary>Whether a group is stored whose reward was claimed in an earlier period.</summary>
    public bool CheckIsClaimedReward
    {
        get
        {
            if (Store.GetClaimedValue(EventName, claim: 0) != 1 || !Store.HasRecord(EventName)) return false;
            long[] claimDates = [Store.GetClaimDate(EventName, claim: 0, value: 1), Store.GetClaimDate(EventName, claim: 0, value: 2)];
            var wasClaimedInThisPeriod = base.IsOffered && claimDates.Any(date => Store.CheckEvent_LastupdateTime(EventName, date));
            return !wasClaimedInThisPeriod;
        }
    }

    public override RewardList PendingRewards => Controller.eventState == EventState.Win ? Controller.Data.EventRewardsList : [];

    public override int ListenerOrder => LevelListenerOrder.ChefBattle;

    /// <summary>Whether the player can start the free duel. Only the cloud record of a signed-in player is ever ready for it.</summary>
    public bool IsFirstMatchReady => !IsWaitingForLevels && Controller is { Duel: null, Fee: 0 } && !Game.GameUtilities.IsInternetOff
        && CloudRecord is { EventMatchIndex: 0, lightningClashEventMatchState: LightningClashEventMatchState.READY_TO_START_MATCH };

    protected override bool HasNewsFeedClaim => PendingRewards.Count > 0;

    /// <summary>Whether the level was started during the duel. Such a level counts even if it is won after the duel's end.</summary>
    private bool isLevelInDuel;

    public Vexo_ChefBattleEvent(
        Vexo_EventsStarterController events, Vexo_BotHandler bots, SocialData social, Vexo_ChefBattle_Scriptable data,
        Vexo_BotManager? rivalProfiles)
        : base(events, EventKeys.ChefBattle)
    {
        Controller = new(events, bots, data);
        CloudRecord = new(social, Timer, data, rivalProfiles);
    }

    public override EventsNames? GetMyName() => EventsNames.Vexo_ChefBattleEvent;

    public override bool IsEventRunning() => base.IsOffered || Controller.Duel is not null || CloudRecord.WasMatchOnGoing;

    public override EventStateData? GetEventStateData() => base.IsOffered ? new(Token, Store.GetScore(EventName), target: 0) : null;

    /// <summary>
    /// A group of players that a save may contain, although the game stores none. Null if there is none, or if it can't be read.
    /// </summary>
    public List<EventGrpUser>? GetRecord() => Store.GetRecord<List<EventGrpUser>>(EventName);

    public override void InitializeBasicEvent()
    {
        Controller.CatchUp();
        CloudRecord.UpdateEvent();
    }

    public override void OnPlayerDataParseComplete() => CloudRecord.UpdateEvent();

    public override void OnLevelStart(int level) => isLevelInDuel = Controller.eventState == EventState.Running;

    public override void OnLevelWin(LevelOutcome outcome)
    {
        if (Controller.Duel is { } duel && (isLevelInDuel || duel.State == EventState.Running))
        {
            Controller.IncreaseScore();
            LastAddedProgress++;
        }

        isLevelInDuel = false;
    }

    /// <summary>
    /// Called when the player has seen the result. Pays a win, and loads the next duel that the player fought on another device and hasn't
    /// claimed. Returns null if nothing was paid.
    /// </summary>
    public Granted? OnRewardCollect()
    {
        if (Controller.eventState == EventState.Loss) Controller.ClearDataKey();
        var granted = CollectEventRewards();
        Controller.CatchUp();
        return granted;
    }

    /// <summary>Deletes the duel and the cloud record, for testers.</summary>
    public void ClearData()
    {
        Controller.ClearDataKey();
        Store.DeleteEventKeys(EventName, isDeleteClaimedrewards: true, hasDeleteRecord: true);
        CloudRecord.ClearData();
        InitializeBasicEvent();
    }

    protected override void MarkCollected()
    {
        Game.PaidDeeds.SetDeed(Controller.PrizeDeed, Contest.PrizeWeight);
        Controller.ClearDataKey();
    }
}
