using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Economy;

/// <summary>The VIP pass, which is bought for some days. It pays at once, and brings a chest on each of its days.</summary>
public sealed class Vexo_VIPPassManager(GameApp app, VipData data)
{
    /// <summary>
    /// The key of the running passes, each stored as its kind with the day of its purchase. There are several if two devices have each
    /// bought one.
    /// </summary>
    internal const string RunningKey = "VipPassesRunning";

    /// <summary>Raised when a pass was bought or has ended, and whenever the record is read again.</summary>
    public Signal onVIPOfferStateChanged { get; } = new(app.Game.Log);

    public bool IsOfferVisible => Game.MyDB.CurrentLevel >= data.UnlockLevel;

    /// <summary>Whether a pass is running, which makes the player a VIP.</summary>
    public bool IsVIPOfferPurchased => offerPurchaseEndTime is not null;

    /// <summary>The figures of the running pass, or else of the one that ended last.</summary>
    public Vexo_VIPPassData VipOfferData =>
        GetVIPOfferDataScriptable(VipData.Kinds.FirstOrDefault(kind => $"{kind}" == record.OfferType, VipOfferType.Monthly));

    /// <summary>The midnight at which the running pass ends, or null if none is running.</summary>
    public DateTime? offerPurchaseEndTime => EndOf(VipOfferData, record.VIPOfferPurchaseDay);

    public bool CanCollectTodayReward => IsVIPOfferPurchased && !IsTodayRewardCollected;

    private bool IsTodayRewardCollected =>
        Timers.Parse(record.lastDailyRewardCollectedDayTime) is { } last && IsLessThanDaysAgo(last, 1);

    private GameRoot Game => app.Game;

    private Vexo_VIPPassPlayerData record = new();

    public Vexo_VIPPassData GetVIPOfferDataScriptable(VipOfferType kind) => data.VIPOfferDataList.First(pass => pass.OfferType == kind);

    /// <summary>Reads the record, and ends a pass whose days are over.</summary>
    public void InitializeVIPOfferManager()
    {
        var stored = Game.SPrefs.GetRecord<Vexo_VIPPassPlayerData>(DBKeys.VipOfferPlayerDataKey, JsonForms.Plain);
        record = stored ?? new();
        record.OfferPurchasedIDs = record.OfferPurchasedIDs ?? [];
        record.VIPOfferPurchaseDay = record.VIPOfferPurchaseDay ?? "";
        record.lastDailyRewardCollectedDayTime = record.lastDailyRewardCollectedDayTime ?? "";

        // If two devices have each bought a pass, the one that ends last counts.
        foreach (var (kind, day) in Game.SPrefs.GetRecord<Dictionary<VipOfferType, string>>(RunningKey) ?? [])
        {
            if (EndOf(GetVIPOfferDataScriptable(kind), day) is not { } end) continue;
            if (offerPurchaseEndTime is { } currentEnd && end <= currentEnd) continue;
            record.OfferType = $"{kind}";
            record.VIPOfferPurchaseDay = day;
        }

        if (!IsVIPOfferPurchased)
        {
            record.VIPOfferPurchaseDay = "";
            record.lastDailyRewardCollectedDayTime = "";
        }
        // A missing or unknown kind becomes Monthly.
        record.OfferType = $"{VipOfferData.OfferType}";
        // Without a record, the key may still hold an empty text.
        if (stored is null) Game.SPrefs.DeleteKey(DBKeys.VipOfferPlayerDataKey);
        else Save();
        onVIPOfferStateChanged.Raise();
    }

    /// <summary>Buys a pass. Returns null if one is already running.</summary>
    public Granted? OnVIPOfferPurcahsed(VipOfferType kind)
    {
        var rewards = GetVIPOfferDataScriptable(kind).OnPurchaseRewards;
        var bought = app.Buy(MiscEvents.none, rewards, isOnSale: () => !IsVIPOfferPurchased, mark: () =>
        {
            record.OfferType = $"{kind}";
            record.VIPOfferPurchaseDay = Timers.Text(Game.Days.Now);
            record.lastDailyRewardCollectedDayTime = "";
            record.OfferPurchasedIDs.Add(record.VIPOfferPurchaseDay);
            var deedOfToday = PaidDeeds.OfDay(DBKeys.VipOfferPlayerDataKey, Game.Days.Now);
            Game.PaidDeeds.SetDeed(PaidDeeds.Of(deedOfToday, $"{kind}"));
            Save();
        });
        if (bought is not null) onVIPOfferStateChanged.Raise();
        return bought;
    }

    /// <summary>Opens today's chest. Returns null if it was opened before, or if no pass is running.</summary>
    public Granted? OnTodayRewardCollect() => Game.Rewards.Claim(VipOfferData.DailyRewards, () => CanCollectTodayReward, () =>
    {
        record.lastDailyRewardCollectedDayTime = Timers.Text(Game.Days.Now);
        Save();
    });

    /// <summary>For testers: moves the purchase of the running pass back by some minutes.</summary>
    public void AddVipOfferMinutes(int minutes)
    {
        if (Timers.Parse(record.VIPOfferPurchaseDay) is not { } bought) return;
        record.VIPOfferPurchaseDay = Timers.Text(bought.AddMinutes(-minutes));
        Save();
        InitializeVIPOfferManager();
    }

    /// <summary>For testers: deletes every trace of a pass.</summary>
    public void Reset()
    {
        Game.SPrefs.DeleteKey(DBKeys.VipOfferPlayerDataKey);
        Game.SPrefs.DeleteKey(RunningKey);
        InitializeVIPOfferManager();
    }

    private DateTime? EndOf(Vexo_VIPPassData pass, string boughtOn) =>
        Timers.Parse(boughtOn) is { } bought && IsLessThanDaysAgo(bought, pass.OfferLastDays)
            ? bought.Date.AddDays(pass.OfferLastDays)
            : null;

    // A time up to Timers.Longest in the future counts too, because the save may come from a device whose calendar is ahead.
    private bool IsLessThanDaysAgo(DateTime time, int days)
    {
        var daysAgo = (Game.Days.Now.Date - time.Date).Days;
        return daysAgo < days && daysAgo >= -Timers.Longest.Days;
    }

    private void Save() => Game.SPrefs.InOneWrite(() =>
    {
        Game.SPrefs.SetRecord(DBKeys.VipOfferPlayerDataKey, record);
        Game.SPrefs.SetRecord(RunningKey, IsVIPOfferPurchased
            ? new Dictionary<VipOfferType, string> { [VipOfferData.OfferType] = record.VIPOfferPurchaseDay } : []);
    });
}
