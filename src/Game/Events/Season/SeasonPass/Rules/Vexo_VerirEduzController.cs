using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Season;

/// <summary>The rules of the season pass. They read the player's progress from the save each time, so it is never out of date.</summary>
public sealed class Vexo_VerirEduzController : Vexo_IBasicEvent
{
    public const string KeyPicture = "season/Key";

    private const int DefaultGoldenFrame = 15;

    public Vexo_VerirEduzData seasonPassData { get; }

    /// <summary>Raised when the pass was bought, when another pass has begun, and when a tester has changed the keys.</summary>
    public Signal onSeasonPassStateChanged { get; }

    public Signal onSeasonPassRewardClaimed { get; }

    /// <summary>Whether the player has yet to be shown what a won level has completed: a step, or a portion of the Bonus Bank.</summary>
    public bool HasUnshownStep { get; set; }

    public SeasonPassPlayerData seasonPassPlayerData => new(Prefs);

    public SeasonPassStateData seasonPassStateData => SeasonPassStateData.Of(seasonPassData, seasonPassPlayerData.CurrentSeasonPassKeys);

    public SeasonPassCoinsChest seasonPassCoinsChest => ChestOf(seasonPassPlayerData);

    public string SeasonPassID => Prefs.GetString(DBKeys.SeasonPassActiveID);

    /// <summary>Whether the stored keys and claims belong to the pass that is running now.</summary>
    public bool IsSeasonPassActive
    {
        get
        {
            var id = SeasonPassID;
            return id != "" && (id == ScheduledID || HasBegunEarly(id));
        }
    }

    public SeasonPassState currentSeasonPassState =>
        !IsSeasonPassActive ? SeasonPassState.NONE
        : seasonPassPlayerData.isSeasonPassPurchased ? SeasonPassState.PURCHASED
        : SeasonPassState.NORMAL;

    public bool IsSeasonPassPurchased => currentSeasonPassState == SeasonPassState.PURCHASED;

    /// <summary>True from a purchase until the bought pass has ended and paid everything.</summary>
    public bool IsPurchasedLastPass => Prefs.GetString(DBKeys.LastXmasPassPurchaseId) != "";

    public bool CanPurchaseSeasonPass => currentSeasonPassState == SeasonPassState.NORMAL;

    /// <summary>
    /// Whether the pass is offered. Players who have won all levels can't win more keys, so it is offered to them only if they have reached
    /// a step: they then get its golden reward.
    /// </summary>
    public bool IsForSale =>
        CanPurchaseSeasonPass && (!IsWaitingForLevels || seasonPassStateData.currentSeasonPassRewardIndex > 0);

    public bool IsAnyRewardClaimable => IsSeasonPassActive && GetPossibleRewardCollectionSummary(seasonPassPlayerData).Any();

    public bool HaveAnyCollectionSummery => PendingRewards.Count > 0;

    /// <summary>The rewards that ended passes still owe.</summary>
    public override RewardList PendingRewards
    {
        get
        {
            // The sum is cached, because buttons read this property several times a second.
            var stored = (Prefs.GetString(SeasonPasses.EndedKey), Prefs.GetString(DBKeys.SeasonPassPurchaseIDs));
            if (stored != owedRewardsSource)
            {
                owedRewards = Sum(OwingPasses.SelectMany(GetPossibleRewardCollectionSummary));
                owedRewardsSource = stored;
            }

            return owedRewards;
        }
    }

    /// <summary>Whether the buyer's team has yet to get its gift.</summary>
    public bool IsTeamGiftDue => IsSeasonPassPurchased && !IsRewardClaimed(TeamGiftKey);

    public override int WinsNeeded => 1;

    public override bool HasClaimAvailable => IsAnyRewardClaimable || HaveAnyCollectionSummery;

    public override bool IsRewardWaiting => HasClaimAvailable;

    /// <summary>The inbox lists the pass only while there is something to claim.</summary>
    protected override EventStatus Status =>
        HasClaimAvailable ? EventStatus.canCollect
        : IsSeasonPassActive ? EventStatus.completedAndCollected
        : EventStatus.notRunning;

    /// <summary>The ended passes that may still owe something.</summary>
    private IEnumerable<SeasonPassPlayerData> OwingPasses =>
        from ended in SeasonPasses.Parse(Prefs.GetString(SeasonPasses.EndedKey))
        let record = new SeasonPassPlayerData(Prefs, ended.Key, ended.Value)
        where !record.collectedRewardsIDs.Contains(record.AllPaidKey)
        select record;

    /// <summary>The gift is stored as a claim, so that every device knows of it.</summary>
    private string TeamGiftKey => $"{SeasonPassID}TeamGift";

    private SPrefs Prefs => Game.SPrefs;

    private Vexo_VerirEduzRewardInfo Info => seasonPassData.passRewardData;

    private GlobalAnalyticsDataSetter Usage => Events.App.Analytics.Usage;

    /// <summary>The id of the pass that should run by the calendar, or an empty text if there is none.</summary>
    private string ScheduledID => Timer.IsEventIsUnlocked && Timer.Period is { } period ? seasonPassData.SeasonPassIDAt(period.Start) : "";

    private int GetRiveZuraFrameIndex =>
        Events.App.Find<SocialDataFeature>()?.Social.teamModuleScriptable.GoldenFrame ?? DefaultGoldenFrame;

    private (string Ended, string Bought) owedRewardsSource;
    private RewardList owedRewards = [];

    public Vexo_VerirEduzController(Vexo_EventsStarterController events, Vexo_VerirEduzData data) : base(events, EventKeys.SeasonPass)
    {
        seasonPassData = data;
        onSeasonPassStateChanged = new(Game.Log, nameof(onSeasonPassStateChanged));
        onSeasonPassRewardClaimed = new(Game.Log, nameof(onSeasonPassRewardClaimed));
        Game.CloudSave.UserData.Follow(EventName, numbers: [DBKeys.SeasonPassCollectedKeyCount], texts:
            [DBKeys.SeasonPassActiveID, DBKeys.SeasonPassCollectedRewardsIDs, DBKeys.LastXmasPassPurchaseId]);

        // The first check may have to wait for the server's time. Until then, a buyer's additional lives must not be cut off.
        SetMaxLife();
    }

    /// <summary>Begins the pass of this month if the stored one is over, and sets what depends on the pass.</summary>
    public override void InitializeBasicEvent()
    {
        var isStoredPassOutdated = !IsSeasonPassActive && SeasonPassID != ScheduledID;
        if (Timer.IsEventIsUnlocked && isStoredPassOutdated) OnSeasonPassEnded();
        Game.MyDB.IsSeasonPassOnGoing = IsSeasonPassActive;
        SetMaxLife();
        var hasFrameChanged = SetFrame();
        if (hasFrameChanged) Announce(hasProfileChanged: true);

        // Without this mark, ended passes could owe rewards again when designers add a step.
        if (!HaveAnyCollectionSummery) MarkEndedPassesAsPaid();
    }

    public override EventStateData? GetEventStateData()
    {
        var state = seasonPassStateData;
        return seasonPassCoinsChest.IsClosed ? null : new(KeyPicture, state.currentSeasonPassProgress, state.nextSeasonPassTarget);
    }

    public override int FetchEventProgress() => Game.MyDB.IsSeasonPassOnGoing ? 1 : 0;

    // This win's key is already stored, with the level's result.
    public override void OnLevelWin(LevelOutcome outcome)
    {
        var chest = seasonPassCoinsChest;
        var chestBeforeWin = chest with { Keys = chest.Keys - 1 };
        if (chestBeforeWin.IsClosed) return;

        Game.MyDB.IsSeasonPassKeyCollectedFromLevel = true;
        LastAddedProgress++;
        HasUnshownStep |= seasonPassStateData.IsKeyClaimedAndTargetReached;
    }

    public bool IsRewardClaimed(string rewardId) => seasonPassPlayerData.collectedRewardsIDs.Contains(rewardId);

    public bool CanClaimReward(int step, SeasonPassState track)
    {
        if (!IsSeasonPassActive) return false;
        var record = seasonPassPlayerData;
        var id = record.RewardIdOf(step, track);
        return GetPossibleRewardCollectionSummary(record).Any(one => one.Id == id);
    }

    /// <summary>Claims the reward of a step on one track. Returns null if the reward is not due.</summary>
    public Granted? OnClaimSeasonPassReward(int step, SeasonPassState track) =>
        Claim(id => id == seasonPassPlayerData.RewardIdOf(step, track));

    /// <summary>Claims every reward that is reached, the bank included. Returns null if there is no such reward.</summary>
    public Granted? CollectAllRewardsAndGetCollectionSummary() => Claim(_ => true);

    /// <summary>Pays what ended passes owe. Returns null if they owe nothing.</summary>
    public Granted? SeasonPassClaimAll() => CollectEventRewards();

    /// <summary>Buys the pass. Returns null if the pass is already bought or over.</summary>
    public Granted? OnSeasonPassPurchased() => Events.App.Buy(
        MiscEvents.none, Info.passPurchaseSelfRewardsData, () => CanPurchaseSeasonPass, () =>
        {
            var record = seasonPassPlayerData;
            Prefs.SetString(DBKeys.LastXmasPassPurchaseId, SeasonPassID);
            Game.PaidDeeds.SetDeed(DeedOf(record, record.SeasonPassPurchaseInitialRewardKey));
            record.SavePurchasedSeasonPassPlayerData();
            record.SaveRewardsPlayerData(record.SeasonPassPurchaseInitialRewardKey);
            SetMaxLife(refill: true);
            Prefs.SetInt(DBKeys.FrameKey, GetRiveZuraFrameIndex);
            AddToStatistics(Info.passPurchaseSelfRewardsData);
            Usage.OnXmassPassPurchased();
            Announce(hasProfileChanged: true);
        });

    internal void OnTeamGiftGiven()
    {
        if (IsTeamGiftDue) seasonPassPlayerData.SaveRewardsPlayerData(TeamGiftKey);
    }

    public SeasonPassLBDetail GetCurrentSeasonPassLBDetail() => new(
        SeasonPassID, seasonPassStateData.currentSeasonPassRewardIndex,
        seasonPassCompleteTime: seasonPassCoinsChest.IsSeasonPassChestActive ? Vexo_VerirEduzData.TextOf(Game.Calendar.Now) : null);

    /// <summary>For testers: adds keys, or removes them if the number is negative.</summary>
    public void AddSeasonPassKeys(int keysToAdd)
    {
        var record = seasonPassPlayerData;
        record.CurrentSeasonPassKeys = (int)Math.Clamp((long)record.CurrentSeasonPassKeys + keysToAdd, 0, 1_000_000);
        Announce();
    }

    /// <summary>For testers: removes all keys, claims and purchases.</summary>
    public void ClearSeasonPassPlayerData() => Prefs.InOneWrite(() =>
    {
        Prefs.SetString(DBKeys.SeasonPassPurchaseIDs, "");
        seasonPassPlayerData.SaveCurrentSeasonPassID(ScheduledID);
        OnBegun();
        SetMaxLife(refill: true);
    });

    protected override void MarkCollected()
    {
        ResetCollectionSummery();
        if (IsPurchasedLastPass && !IsSeasonPassPurchased) Prefs.SetString(DBKeys.LastXmasPassPurchaseId, "");
        Prefs.AfterWrite(onSeasonPassRewardClaimed.Raise);
    }

    private static RewardList Sum(IEnumerable<(string Id, RewardList Rewards)> claims) =>
        RewardList.Of([.. claims.SelectMany(claim => claim.Rewards)]).Summed();

    /// <summary>Each reward of each pass is a deed of its own, which all devices name alike.</summary>
    private string DeedOf(SeasonPassPlayerData record, string rewardId)
    {
        var passId = record.currentActiveSeasonPassID;
        var pass = Vexo_VerirEduzData.StartOf(passId) is { } start ? PaidDeeds.OfDay(EventName, start) : EventName;
        // The reward's id begins with the id of its pass, which the deed already names.
        return PaidDeeds.Of(pass, rewardId[passId.Length..]);
    }

    // Another device whose clock is ahead may already have begun the coming month's pass, so that pass counts as running. An even later
    // pass comes from a wrong clock.
    private bool HasBegunEarly(string id) =>
        Timer.Period is { } pass && Vexo_VerirEduzData.StartOf(id) == pass.End && Timer.IsEventIsUnlocked;

    private SeasonPassCoinsChest ChestOf(SeasonPassPlayerData record) => new(
        seasonPassData, record.CurrentSeasonPassKeys, record.isSeasonPassPurchased,
        record.collectedRewardsIDs.Contains(record.SeasonPassCoinChestRewardKey));

    /// <summary>The rewards that a pass has earned and not paid, whether it is still running or not.</summary>
    private IEnumerable<(string Id, RewardList Rewards)> GetPossibleRewardCollectionSummary(SeasonPassPlayerData record)
    {
        var reached = SeasonPassStateData.Of(seasonPassData, record.CurrentSeasonPassKeys).currentSeasonPassRewardIndex;
        for (var step = 0; step <= reached; step++)
        {
            // The purchase itself has paid the golden reward of step 0.
            SeasonPassState[] tracks =
                step > 0 && record.isSeasonPassPurchased ? [SeasonPassState.NORMAL, SeasonPassState.PURCHASED] : [SeasonPassState.NORMAL];
            foreach (var track in tracks)
            {
                var id = record.RewardIdOf(step, track);
                if (!record.collectedRewardsIDs.Contains(id)) yield return (id, seasonPassData.StepAt(step).GetRewardData(track).reward);
            }
        }

        if (ChestOf(record) is { CanClaimSeasonPassCoinsChest: true } chest)
            yield return (record.SeasonPassCoinChestRewardKey, chest.GetClaimableRewardData());
    }

    private Granted? Claim(Func<string, bool> isWanted)
    {
        var record = seasonPassPlayerData;
        var due = GetPossibleRewardCollectionSummary(record).Where(one => isWanted(one.Id)).ToList();
        return Game.Rewards.Claim(Sum(due), () => IsSeasonPassActive && due.Count > 0, () =>
        {
            record.SaveRewardsPlayerData(due.Select(one => one.Id));
            Game.PaidDeeds.SetDeed([.. due.Select(one => (DeedOf(record, one.Id), one.Rewards))]);
            AddToStatistics(Sum(due));
            Prefs.AfterWrite(SetStatus);
            Prefs.AfterWrite(onSeasonPassRewardClaimed.Raise);
        });
    }

    /// <summary>Keeps the keys and claims of the ended pass, and begins the pass of this month.</summary>
    private void OnSeasonPassEnded()
    {
        if (SeasonPassID != "")
            Game.Log.Debug($"Season Pass Ended: {SeasonPassID}, Total Season Pass Keys = {seasonPassPlayerData.CurrentSeasonPassKeys}");
        SeasonPasses.Begin(Prefs, ScheduledID);
        OnBegun();
    }

    private void OnBegun()
    {
        HasUnshownStep = false;
        var hasFrameChanged = SetFrame();
        Announce(hasFrameChanged);
    }

    /// <summary>Sets the golden frame for a buyer, and removes it with the end of the pass, whatever another device has stored.</summary>
    /// <returns>Whether the frame has changed.</returns>
    private bool SetFrame()
    {
        var hasFrame = Prefs.GetInt(DBKeys.FrameKey) == GetRiveZuraFrameIndex;
        if (hasFrame == IsSeasonPassPurchased) return false;
        Prefs.SetInt(DBKeys.FrameKey, hasFrame ? 0 : GetRiveZuraFrameIndex);
        return true;
    }

    private void SetMaxLife(bool refill = false)
    {
        var max = IsSeasonPassPurchased ? Info.passPurchaseMaxLifeCount : Globalvariables.DefaultMaxLives;
        if (refill || max != Game.HeartRefillTimer.maxLifeCanHold) Game.HeartRefillTimer.SetMaxLife(max, refill);
    }

    private void AddToStatistics(RewardList rewards) =>
        Usage.SaveAnalyticsData(usage => usage.XPass_Rewards_Collected.AddRewardsToRewardsCountData(rewards));

    private void Announce(bool hasProfileChanged = false) => Prefs.AfterWrite(() =>
    {
        SetStatus();
        if (hasProfileChanged) Game.Vexo_GameDelegates.RaiseOnUserProfileChange();
        onSeasonPassStateChanged.Raise();
    });

    /// <summary>Notes that the ended passes have paid everything.</summary>
    private void ResetCollectionSummery()
    {
        var owed = MarkEndedPassesAsPaid();
        Game.PaidDeeds.SetDeed(owed);
    }

    /// <returns>The rewards that these passes owed.</returns>
    private List<(string Deed, RewardList Rewards)> MarkEndedPassesAsPaid()
    {
        var ended = SeasonPasses.Parse(Prefs.GetString(SeasonPasses.EndedKey));
        var owed = new List<(string Deed, RewardList Rewards)>();
        var records = OwingPasses.ToList();
        foreach (var record in records)
        {
            var passId = record.currentActiveSeasonPassID;
            var due = GetPossibleRewardCollectionSummary(record).ToList();
            owed.AddRange(due.Select(one => (DeedOf(record, one.Id), one.Rewards)));
            var paidIds = due.Select(one => one.Id).Append(record.AllPaidKey);
            ended[passId].Claims.AddRange(paidIds.Select(id => id[passId.Length..]));
        }

        if (records.Count > 0) Prefs.SetRecord(SeasonPasses.EndedKey, ended);
        return owed;
    }
}
