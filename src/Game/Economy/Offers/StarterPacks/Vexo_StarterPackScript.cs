using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>Offers one pack after another, each for a few minutes, and never one that was bought last or today.</summary>
public sealed class Vexo_StarterPackScript(GameApp app, StarterPackData data)
{
    public const string SaveKey = "StarterPackPersistantDataSave";

    /// <summary>The current offer was decided.</summary>
    public Signal onStarterPackInitialized { get; } = new(app.Game.Log);

    public Signal onStarterPackPurchased { get; } = new(app.Game.Log);

    public bool IsUnlocked => app.Game.MyDB.CurrentLevel >= data.UnlockLevel;

    /// <summary>Null when its window is over, or it was bought.</summary>
    public Vexo_OfferPackData? currentOfferPackData =>
        IsCurrentStarterPackInVisibleTime && IsViable(record!.selectedPackIndex) ? data.AllAvalibleOffers[record.selectedPackIndex] : null;

    public bool CanShowAnyStarterPack => GetViablePacks().Any();

    public bool IsCurrentStarterPackInVisibleTime => GetRemaningTime() > TimeSpan.Zero;

    private SPrefs Prefs => app.Game.SPrefs;

    private PackRests Rests => new(app.Game);

    private TimeSpan Window => TimeSpan.FromMinutes(data.OfferVisibleTimeInMinutes);

    private TimeSpan Left => record is { starterPackStartTime: >= 0 and var start } && start <= DateTime.MaxValue.Ticks
        ? Window + TimeSpan.FromTicks(start - app.Game.Calendar.Now.Ticks)
        : TimeSpan.Zero;

    /// <summary>The window began far ahead of now, by a clock that was wrong. It is over.</summary>
    private bool IsFarAhead => Left > 2 * Window;

    private Vexo_StarterPackPersistantData? record = app.Game.SPrefs.GetRecord<Vexo_StarterPackPersistantData>(SaveKey);
    private Vexo_BaseTimer? offerTimer;

    public IEnumerable<Vexo_OfferPackData> GetViablePacks() =>
        data.StarterPackShowPattern2.Where(IsViable).Select(index => data.AllAvalibleOffers[index]);

    public bool IsLastBoughtPack(StarterPackOptions id) => Prefs.GetString(DBKeys.LastBoughtStarterPack) == $"{id}";

    public TimeSpan GetRemaningTime() => IsFarAhead ? TimeSpan.Zero : Left;

    /// <summary>Keeps the pack whose window runs. Otherwise the next of the pattern gets a whole window, from now.</summary>
    public void ChooseStarterPackOffer()
    {
        offerTimer?.Dispose();
        if (!CanShowAnyStarterPack)
        {
            var rests = data.AllAvalibleOffers.Where(pack => !IsLastBoughtPack(pack.Id)).Select(pack => Rests.Left($"{pack.Id}")).ToList();
            if (rests.Exists(left => left > TimeSpan.Zero)) Choose(rests.Where(left => left > TimeSpan.Zero).Min());
            return;
        }
        if (currentOfferPackData is null)
        {
            // A pack is found at its first place: all that follows its second would never be offered.
            var pattern = data.StarterPackShowPattern2.Distinct().ToList();
            var place = record is null ? -1 : pattern.IndexOf(record.selectedPatternIndex == 0 ? record.selectedPackIndex : 0);
            var next = pattern.Concat(pattern).Skip(place + 1).First(IsViable);
            record = new() { selectedPackIndex = next, starterPackStartTime = app.Game.Calendar.Now.Ticks };
            Prefs.SetRecord(SaveKey, record);
        }
        Choose(GetRemaningTime());
        onStarterPackInitialized.Raise();
    }

    /// <summary>Null when it is the pack that was bought last. One whose window has just ended is still sold.</summary>
    public Granted? OnPurchaseComplete(Vexo_OfferPackData pack)
    {
        var bought = app.Buy(MiscEvents.none, pack.RewardDatas, () => !IsLastBoughtPack(pack.Id), () =>
        {
            Prefs.SetString(DBKeys.LastBoughtStarterPack, $"{pack.Id}");
            Prefs.SetInt(DBKeys.LastBoughtStarterPack_Priority, pack.Priority);
        }, $"{pack.Id}");
        if (bought is null) return null;
        ChooseStarterPackOffer();
        onStarterPackPurchased.Raise();
        return bought;
    }

    /// <summary>True the first time that it is asked on a day.</summary>
    public bool CheckForNewDay()
    {
        if (app.Game.Days.IsToday(Prefs.GetString(DBKeys.LastOpenStarterPack))) return false;
        Prefs.SetString(DBKeys.LastOpenStarterPack, Timers.Text(app.Game.Days.Now));
        return true;
    }

    /// <summary>For testers: the day of the last opening, and the older scheme's keys.</summary>
    public void ForgetOpenings() => Vexo_StarterPackStaticVariables.Keys.Append(DBKeys.LastOpenStarterPack).ForEach(Prefs.DeleteKey);

    /// <summary>For testers.</summary>
    public void ForgetPurchase()
    {
        Prefs.DeleteKey(DBKeys.LastBoughtStarterPack);
        Prefs.DeleteKey(DBKeys.LastBoughtStarterPack_Priority);
        ChooseStarterPackOffer();
    }

    private bool IsViable(int index) => index >= 0 && index < data.AllAvalibleOffers.Count
        && data.AllAvalibleOffers[index].Id is var id && !IsLastBoughtPack(id) && !Rests.Rests($"{id}");

    private void Choose(TimeSpan after) => offerTimer = app.Game.Timers.CountDown(after, app.Life, ChooseStarterPackOffer, tick: _ =>
    {
        if (IsFarAhead) ChooseStarterPackOffer();
    });
}
