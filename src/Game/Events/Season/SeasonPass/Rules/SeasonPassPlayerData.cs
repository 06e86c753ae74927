using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Season;

/// <summary>The player's keys, purchases and claims in a pass. Changes are stored at once.</summary>
public sealed class SeasonPassPlayerData
{
    /// <summary>The pass to which the keys and the claims belong.</summary>
    public string currentActiveSeasonPassID { get; }

    /// <summary>Every pass that was ever bought.</summary>
    public List<string> purchasedSeasonPassIDs { get; }

    public List<string> collectedRewardsIDs { get; }

    public bool isSeasonPassPurchased => currentActiveSeasonPassID != "" && purchasedSeasonPassIDs.Contains(currentActiveSeasonPassID);

    /// <summary>The number of keys. Every won level adds one, even while no pass is running.</summary>
    public int CurrentSeasonPassKeys
    {
        get => Math.Max(0, ended?.Keys ?? prefs.GetInt(DBKeys.SeasonPassCollectedKeyCount));
        set => prefs.SetInt(DBKeys.SeasonPassCollectedKeyCount, value);
    }

    public string SeasonPassCoinChestRewardKey => $"{currentActiveSeasonPassID}CoinChest";

    /// <summary>The purchase counts as the claim of step 0 on the golden track.</summary>
    public string SeasonPassPurchaseInitialRewardKey => RewardIdOf(0, SeasonPassState.PURCHASED);

    /// <summary>
    /// The claim that is stored once an ended pass has paid every reward for its keys. From then on, the pass pays nothing for steps that
    /// designers add later.
    /// </summary>
    public string AllPaidKey =>
        $"{currentActiveSeasonPassID}All{CurrentSeasonPassKeys}"
        + $"{(isSeasonPassPurchased ? SeasonPassState.PURCHASED : SeasonPassState.NORMAL)}";

    private readonly SPrefs prefs;
    private readonly SeasonPasses.Ended? ended;

    /// <summary>Reads the stored pass.</summary>
    public SeasonPassPlayerData(SPrefs prefs)
    {
        this.prefs = prefs;
        currentActiveSeasonPassID = prefs.GetString(DBKeys.SeasonPassActiveID);
        purchasedSeasonPassIDs = Split(prefs.GetString(DBKeys.SeasonPassPurchaseIDs));
        collectedRewardsIDs = Split(prefs.GetString(DBKeys.SeasonPassCollectedRewardsIDs));
    }

    /// <summary>Reads a pass that is over.</summary>
    public SeasonPassPlayerData(SPrefs prefs, string passId, SeasonPasses.Ended ended) : this(prefs)
    {
        this.ended = ended;
        currentActiveSeasonPassID = passId;
        collectedRewardsIDs = [.. ended.Claims.Select(claim => passId + claim)];
    }

    public string RewardIdOf(int step, SeasonPassState track) =>
        Vexo_VerirEduzData.GetSeasonPassRewardIdOf(currentActiveSeasonPassID, step, track);

    public void SaveRewardsPlayerData(params IEnumerable<string> claimed) =>
        Append(DBKeys.SeasonPassCollectedRewardsIDs, collectedRewardsIDs, claimed);

    public void SavePurchasedSeasonPassPlayerData() =>
        Append(DBKeys.SeasonPassPurchaseIDs, purchasedSeasonPassIDs, [currentActiveSeasonPassID]);

    /// <summary>Stores another pass as the current one, without keys or claims. This record is out of date afterwards.</summary>
    public void SaveCurrentSeasonPassID(string passId)
    {
        prefs.SetString(DBKeys.SeasonPassActiveID, passId);
        prefs.SetString(DBKeys.SeasonPassCollectedRewardsIDs, "");
        ResetCurrentSeasonPassKeys();
    }

    private static List<string> Split(string text) => text == "" ? [] : [.. text.Split(SeasonPasses.Separator)];

    private void Append(string key, List<string> ids, IEnumerable<string> newIds)
    {
        ids.AddRange(newIds);
        prefs.SetString(key, string.Join(SeasonPasses.Separator, ids));
    }

    private void ResetCurrentSeasonPassKeys() => CurrentSeasonPassKeys = 0;
}
