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

    /// <summary>Raised when the current offer was chosen.</summary>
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

    private TimeSpan Window => TimeSpan.FromMinutes(data.OfferVisibleTimeInMinutes);

    private TimeSpan Left
    {
        get
        {
            var start = record?.starterPackStartTime ?? -1;
            var isValid = start >= 0 && start <= DateTime.MaxValue.Ticks;
            return isValid ? Window + TimeSpan.FromTicks(start - app.Game.Calendar.Now.Ticks) : TimeSpan.Zero;
        }
    }

    /// <summary>Whether the offer began far in the future, because the clock was wrong. Its time then counts as over.</summary>
    private bool IsFarAhead => Left > 2 * Window;

    private Vexo_StarterPackPersistantData? record = app.Game.SPrefs.GetRecord<Vexo_StarterPackPersistantData>(SaveKey);
    private Vexo_BaseTimer? offerTimer;

    public IEnumerable<Vexo_OfferPackData> GetViablePacks() =>
        data.StarterPackShowPattern2.Where(IsViable).Select(index => data.AllAvalibleOffers[index]);

    public bool IsLastBoughtPack(StarterPackOptions id) => Prefs.GetString(DBKeys.LastBoughtStarterPack) == $"{id}";

    public TimeSpan GetRemaningTime() => IsFarAhead ? TimeSpan.Zero : Left;

    /// <summary>Keeps the current pack while its time runs. Otherwise the next pack of the pattern starts now.</summary>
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
            // Repeated packs are left out: IndexOf finds only a pack's first place, so a pack after a repeated one would never be offered.
            var pattern = data.StarterPackShowPattern2.Distinct().ToList();
            var lastPack = record is { selectedPatternIndex: 0 } ? record.selectedPackIndex : 0;
            var lastPlace = record is null ? -1 : pattern.IndexOf(lastPack);
            // The first pack of the pattern follows the last one.
            var next = pattern.Concat(pattern).Skip(lastPlace + 1).First(IsViable);
            record = new() { selectedPackIndex = next, starterPackStartTime = app.Game.Calendar.Now.Ticks };
            Prefs.SetRecord(SaveKey, record);
        }
        ChooseAgainAfter(GetRemaningTime());
        onStarterPackInitialized.Raise();
    }

    /// <summary>Buys a pack, even if its time has just ended. Returns null if it was the last one bought.</summary>
    public Granted? OnPurchaseComplete(Vexo_OfferPackData pack)
    {
        var bought = app.Buy(MiscEvents.none, pack.RewardDatas, () => !IsLastBoughtPack(pack.Id), () =>
        {
            Prefs.SetString(DBKeys.LastBoughtStarterPack, $"{pack.Id}");
            Prefs.SetInt(DBKeys.LastBoughtStarterPack_Priority, pack.Priority);
        }, id: $"{pack.Id}");
        if (bought is null) return null;
        ChooseStarterPackOffer();
        onStarterPackPurchased.Raise();
        return bought;
    }

    /// <summary>Remembers today as the day of the last opening. Returns whether this is the first call today.</summary>
    public bool CheckForNewDay()
    {
        if (app.Game.Days.IsToday(Prefs.GetString(DBKeys.LastOpenStarterPack))) return false;
        Prefs.SetString(DBKeys.LastOpenStarterPack, Timers.Text(app.Game.Days.Now));
        return true;
    }

    /// <summary>For testers: deletes the day of the last opening, and the keys of the older scheme.</summary>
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
