using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>The chef's savings: a pot that every won level fills a little, and that the player breaks open when it is full.</summary>
public sealed class PiggyBank(GameApp app, SavingsData data) : ILevelListener
{
    /// <summary>Raised when the pot has changed, when its panel opens, and when the player comes home.</summary>
    public Signal PiggyBankDataSet { get; } = new(app.Game.Log);

    public int AddCoinsCount => data.AddCoinsCount;

    /// <summary>The number of coins that the last level added.</summary>
    public int LastAdded { get; private set; }

    public bool IsUnlocked => app.Game.MyDB.CurrentLevel >= data.UnlockLevel;

    public bool IsCurrentPotFull => GetCurrentGoldPot() >= data.MaxGoldLimit;

    /// <summary>False while the pot waits for new levels.</summary>
    public bool IsFullOrCanGrow => IsCurrentPotFull || app.Levels.IsAnyLeft;

    /// <summary>Whether the pot is so heavy with coins that it hops less high.</summary>
    public bool IsCheckPointOver => GetCurrentGoldPot() >= data.CheckPoint;

    public float Fill => GetCurrentGoldPot() / (float)data.MaxGoldLimit;

    private SPrefs Prefs => app.Game.SPrefs;

    public int GetCurrentGoldPot() => Math.Clamp(Prefs.GetInt(DBKeys.PiggyBankStorage), 0, data.MaxGoldLimit);

    public int GetMaxLimit() => data.MaxGoldLimit;

    public void LevelEnded(LevelOutcome outcome)
    {
        LastAdded = 0;
        var wasUnlocked = outcome.Level >= data.UnlockLevel;
        if (outcome.IsWon && wasUnlocked) IncreasePotAmount();
    }

    public void IncreasePotAmount()
    {
        if (!IsUnlocked || IsCurrentPotFull) return;
        LastAdded = Math.Min(data.AddCoinsCount, data.MaxGoldLimit - GetCurrentGoldPot());
        SetPot(GetCurrentGoldPot() + LastAdded);
    }

    public void ResetPiggyBankPot() => SetPot(0);

    /// <summary>Empties the pot and grants its coins. Returns null unless it is full.</summary>
    public Granted? Break() =>
        app.Buy(MiscEvents.piggyBankBundle, [new(RewardTypes.Coin, data.MaxGoldLimit)], () => IsCurrentPotFull, ResetPiggyBankPot);

    public void SetPot(int coins) => Prefs.InOneWrite(() =>
    {
        Prefs.SetInt(DBKeys.PiggyBankStorage, coins);
        Prefs.AfterWrite(PiggyBankDataSet.Raise);
    });
}
