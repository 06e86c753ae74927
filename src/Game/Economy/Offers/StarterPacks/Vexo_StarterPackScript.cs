using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>
/// Offers one pack after another, each for a few minutes. Leaves out the pack that was bought last, and all packs that were bought today.
/// </summary>
public sealed class Vexo_StarterPackScript(GameApp app, StarterPackData data)
{
    public const string SaveKey = "StarterPackPersistantDataSave";

    private const int PatternInUse = 0;

    /// <summary>Raised by <see cref="ChooseStarterPackOffer"/>, unless there is no pack to offer.</summary>
    public Signal onStarterPackInitialized { get; } = new(app.Game.Log);

    public Signal onStarterPackPurchased { get; } = new(app.Game.Log);

    public bool IsUnlocked => app.Game.MyDB.CurrentLevel >= data.UnlockLevel;

    /// <summary>The pack on offer, or null if its time is over or the player has bought it.</summary>
    public Vexo_OfferPackData? currentOfferPackData =>
        IsCurrentStarterPackInVisibleTime && IsViable(record!.selectedPackIndex) ? data.AllAvalibleOffers[record.selectedPackIndex] : null;

    public bool CanShowAnyStarterPack => GetViablePacks().Any();

    public bool IsCurrentStarterPackInVisibleTime => GetRemaningTime() > TimeSpan.Zero;

    private SPrefs Prefs => app.Game.SPrefs;

    private PackCooldowns Cooldowns => new(app.Game);

    private TimeSpan OfferDuration => TimeSpan.FromMinutes(data.OfferVisibleTimeInMinutes);

    private TimeSpan UncheckedTimeLeft
    {
        get
        {
            var start = record?.starterPackStartTime ?? -1;
            var isValid = start >= 0 && start <= DateTime.MaxValue.Ticks;
            return isValid ? OfferDuration + TimeSpan.FromTicks(start - app.Game.Calendar.Now.Ticks) : TimeSpan.Zero;
        }
    }

    /// <summary>
    /// Whether the stored start lies far in the future, because the clock was wrong. The offer's time then counts as over.
    /// </summary>
    private bool IsFarAhead => UncheckedTimeLeft > 2 * OfferDuration;

    private Vexo_StarterPackPersistantData? record = app.Game.SPrefs.GetRecord<Vexo_StarterPackPersistantData>(SaveKey);
    private Vexo_BaseTimer? offerTimer;

    public IEnumerable<Vexo_OfferPackData> GetViablePacks() =>
        data.StarterPackShowPattern2.Where(IsViable).Select(index => data.AllAvalibleOffers[index]);

    public bool IsLastBoughtPack(StarterPackOptions id) => Prefs.GetString(DBKeys.LastBoughtStarterPack) == $"{id}";

    public TimeSpan GetRemaningTime() => IsFarAhead ? TimeSpan.Zero : UncheckedTimeLeft;

    /// <summary>Keeps the pack on offer, if there is one. Otherwise, offers the next pack of the pattern.</summary>
    public void ChooseStarterPackOffer()
    {
        offerTimer?.Dispose();
        if (!CanShowAnyStarterPack)
        {
            var waits = data.AllAvalibleOffers
                .Where(pack => !IsLastBoughtPack(pack.Id))
                .Select(pack => Cooldowns.Left($"{pack.Id}"))
                .Where(left => left > TimeSpan.Zero)
                .ToList();
            if (waits.Count > 0) ChooseAgainAfter(waits.Min());
            return;
        }
        if (currentOfferPackData is null)
        {
            // Each pack stays in the pattern only once, because IndexOf finds only its first place.
            var pattern = data.StarterPackShowPattern2.Distinct().ToList();
            // A pack that was stored with another pattern counts as pack 0.
            var previousPack = record is { selectedPatternIndex: PatternInUse } ? record.selectedPackIndex : 0;
            var previousPlace = record is null ? -1 : pattern.IndexOf(previousPack);
            // After its last pack, the pattern starts again.
            var next = pattern.Concat(pattern).Skip(previousPlace + 1).First(IsViable);
            record = new() { selectedPackIndex = next, starterPackStartTime = app.Game.Calendar.Now.Ticks };
            Prefs.SetRecord(SaveKey, record);
        }
        ChooseAgainAfter(GetRemaningTime());
        onStarterPackInitialized.Raise();
    }

    /// <summary>
    /// Buys a pack, even if its time has just ended. Returns null if the pack was the player's latest purchase, or was bought today.
    /// </summary>
    public Granted? OnPurchaseComplete(Vexo_OfferPackData pack)
    {
        var bought = app.Buy(MiscEvents.none, pack.RewardDatas, isOnSale: () => !IsLastBoughtPack(pack.Id), mark: () =>
        {
            Prefs.SetString(DBKeys.LastBoughtStarterPack, $"{pack.Id}");
            Prefs.SetInt(DBKeys.LastBoughtStarterPack_Priority, pack.Priority);
        }, id: $"{pack.Id}");
        if (bought is null) return null;
        ChooseStarterPackOffer();
        onStarterPackPurchased.Raise();
        return bought;
    }

    /// <summary>Returns whether this is the first call today, and stores the day.</summary>
    public bool CheckForNewDay()
    {
        if (app.Game.Days.IsToday(Prefs.GetString(DBKeys.LastOpenStarterPack))) return false;
        Prefs.SetString(DBKeys.LastOpenStarterPack, Timers.Text(app.Game.Days.Now));
        return true;
    }

    /// <summary>For testers: deletes the day that <see cref="CheckForNewDay"/> has stored, and old entries that nothing reads.</summary>
    public void ForgetOpenings() => Vexo_StarterPackStaticVariables.Keys.Append(DBKeys.LastOpenStarterPack).ForEach(Prefs.DeleteKey);

    /// <summary>For testers: deletes the last purchase, so that its pack is offered again.</summary>
    public void ForgetPurchase()
    {
        Prefs.DeleteKey(DBKeys.LastBoughtStarterPack);
        Prefs.DeleteKey(DBKeys.LastBoughtStarterPack_Priority);
        ChooseStarterPackOffer();
    }

    private bool IsViable(int index)
    {
        if (index < 0 || index >= data.AllAvalibleOffers.Count) return false;
        var id = data.AllAvalibleOffers[index].Id;
        return !IsLastBoughtPack(id) && !Cooldowns.IsCoolingDown($"{id}");
    }

    private void ChooseAgainAfter(TimeSpan delay)
    {
        offerTimer = app.Game.Timers.CountDown(delay, app.Life, ChooseStarterPackOffer, tick: _ =>
        {
            if (IsFarAhead) ChooseStarterPackOffer();
        });
    }
}
