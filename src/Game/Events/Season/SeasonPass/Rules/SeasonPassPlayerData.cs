using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Season;

/// <summary>The player's side of a pass, as it is stored at this moment. What is added to it is stored at once.</summary>
public sealed class SeasonPassPlayerData
{
    /// <summary>The pass to which the keys and the claims belong.</summary>
    public string currentActiveSeasonPassID { get; }

    /// <summary>Every pass that was ever bought.</summary>
    public List<string> purchasedSeasonPassIDs { get; }

    public List<string> collectedRewardsIDs { get; }

    public bool isSeasonPassPurchased => currentActiveSeasonPassID != "" && purchasedSeasonPassIDs.Contains(currentActiveSeasonPassID);

    /// <summary>Every won level adds one, whether a pass runs or not.</summary>
    public int CurrentSeasonPassKeys
    {
        get => Math.Max(0, ended?.Keys ?? prefs.GetInt(DBKeys.SeasonPassCollectedKeyCount));
        set => prefs.SetInt(DBKeys.SeasonPassCollectedKeyCount, value);
    }

    public string SeasonPassCoinChestRewardKey => $"{currentActiveSeasonPassID}CoinChest";

    /// <summary>The purchase counts as the claim of step 0 on the golden track.</summary>
    public string SeasonPassPurchaseInitialRewardKey => RewardIdOf(0, SeasonPassState.PURCHASED);

    /// <summary>
    /// A claim too, of a pass that is over: all that so many keys have reached on its tracks is paid. Without it each step that designers
    /// add would be owed by every pass of the last year.
    /// </summary>
    public string AllPaidKey =>
        $"{currentActiveSeasonPassID}All{CurrentSeasonPassKeys}"
        + $"{(isSeasonPassPurchased ? SeasonPassState.PURCHASED : SeasonPassState.NORMAL)}";

    private readonly SPrefs prefs;
    private readonly SeasonPasses.Ended? ended;

    /// <summary>Of the pass that runs.</summary>
    public SeasonPassPlayerData(SPrefs prefs)
    {
        this.prefs = prefs;
        currentActiveSeasonPassID = prefs.GetString(DBKeys.SeasonPassActiveID);
        purchasedSeasonPassIDs = Split(prefs.GetString(DBKeys.SeasonPassPurchaseIDs));
        collectedRewardsIDs = Split(prefs.GetString(DBKeys.SeasonPassCollectedRewardsIDs));
    }

    /// <summary>Of one that is over.</summary>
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

    /// <summary>From now on the store belongs to this pass, with no key and no claim. This record is out of date then.</summary>
    public void SaveCurrentSeasonPassID(string passId)
    {
        prefs.SetString(DBKeys.SeasonPassActiveID, passId);
        prefs.SetString(DBKeys.SeasonPassCollectedRewardsIDs, "");
        ResetCurrentSeasonPassKeys();
    }

    private static List<string> Split(string text) => text == "" ? [] : [.. text.Split(SeasonPasses.Separator)];

    private void Append(string key, List<string> ids, IEnumerable<string> more)
    {
        ids.AddRange(more);
        prefs.SetString(key, string.Join(SeasonPasses.Separator, ids));
    }

    private void ResetCurrentSeasonPassKeys() => CurrentSeasonPassKeys = 0;
}
