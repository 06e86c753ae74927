using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Season;

/// <summary>The player's side of the pass, as it is stored at this moment. What is added to it is stored at once.</summary>
public sealed class SeasonPassPlayerData(SPrefs prefs)
{
    public const char Separator = '$';

    /// <summary>The pass to which the keys and the claims belong.</summary>
    public string currentActiveSeasonPassID { get; } = prefs.GetString(DBKeys.SeasonPassActiveID);

    /// <summary>Every pass that was ever bought.</summary>
    public List<string> purchasedSeasonPassIDs { get; } = Split(prefs.GetString(DBKeys.SeasonPassPurchaseIDs));

    public List<string> collectedRewardsIDs { get; } = Split(prefs.GetString(DBKeys.SeasonPassCollectedRewardsIDs));

    public bool isSeasonPassPurchased => currentActiveSeasonPassID != "" && purchasedSeasonPassIDs.Contains(currentActiveSeasonPassID);

    /// <summary>Every won level adds one, whether a pass runs or not.</summary>
    public int CurrentSeasonPassKeys
    {
        get => Math.Max(0, prefs.GetInt(DBKeys.SeasonPassCollectedKeyCount));
        set => prefs.SetInt(DBKeys.SeasonPassCollectedKeyCount, value);
    }

    public string SeasonPassCoinChestRewardKey => $"{currentActiveSeasonPassID}CoinChest";

    /// <summary>The purchase counts as the claim of step 0 on the golden track.</summary>
    public string SeasonPassPurchaseInitialRewardKey => RewardIdOf(0, SeasonPassState.PURCHASED);

    public string RewardIdOf(int step, SeasonPassState track) =>
        Vexo_VerirEduzData.GetSeasonPassRewardIdOf(currentActiveSeasonPassID, step, track);

    public void SaveRewardsPlayerData(params IEnumerable<string> claimed) =>
        Append(DBKeys.SeasonPassCollectedRewardsIDs, collectedRewardsIDs, claimed);

    public void SavePurchasedSeasonPassPlayerData() =>
        Append(DBKeys.SeasonPassPurchaseIDs, purchasedSeasonPassIDs, [currentActiveSeasonPassID]);

    /// <summary>From now on the store belongs to another pass, with no key and no claim. This record is out of date then.</summary>
    public void SaveCurrentSeasonPassID(string passId)
    {
        prefs.SetString(DBKeys.SeasonPassActiveID, passId);
        prefs.SetString(DBKeys.SeasonPassCollectedRewardsIDs, "");
        ResetCurrentSeasonPassKeys();
    }

    private static List<string> Split(string text) => text == "" ? [] : [.. text.Split(Separator)];

    private void Append(string key, List<string> ids, IEnumerable<string> more)
    {
        ids.AddRange(more);
        prefs.SetString(key, string.Join(Separator, ids));
    }

    private void ResetCurrentSeasonPassKeys() => CurrentSeasonPassKeys = 0;
}
