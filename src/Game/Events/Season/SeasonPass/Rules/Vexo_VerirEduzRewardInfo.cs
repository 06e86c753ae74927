using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Season;

/// <summary>All rewards of the pass.</summary>
/// <param name="totalEquivalentKeysForGoldenChest">The number of keys beyond the last step that fill one portion of the bank.</param>
/// <param name="seasonPassChestRewardData">The rewards that the bank holds besides its portions of coins.</param>
/// <param name="passPurchaseTeamMatesGiftData">The coins that are offered to the buyer's team.</param>
/// <param name="initialReward">The free reward of step 0.</param>
public sealed record Vexo_VerirEduzRewardInfo(
    int totalEquivalentKeysForGoldenChest, int totalEquivalentCoinsForGoldenChest, RewardList seasonPassChestRewardData,
    int passPurchaseMaxLifeCount, RewardList passPurchaseSelfRewardsData, RewardList passPurchaseTeamMatesGiftData,
    RewardList initialReward, IReadOnlyList<Vexo_VerirEduzRewardTargetData> seasonPassRewardTargetDatas)
{
    /// <summary>Step 0. Its golden side shows what the purchase pays, and can't be claimed.</summary>
    public Vexo_VerirEduzRewardTargetData initialSeasonPassRewardTargetData => new(0, initialReward, passPurchaseSelfRewardsData);

    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(totalEquivalentKeysForGoldenChest, 0, nameof(totalEquivalentKeysForGoldenChest)),
        .. Check.AtLeast(totalEquivalentCoinsForGoldenChest, 0, nameof(totalEquivalentCoinsForGoldenChest)),
        .. Check.AtLeast(passPurchaseMaxLifeCount, Globalvariables.DefaultMaxLives, nameof(passPurchaseMaxLifeCount)),
        .. seasonPassChestRewardData.Faults(nameof(seasonPassChestRewardData)),
        .. passPurchaseSelfRewardsData.Faults(nameof(passPurchaseSelfRewardsData)),
        .. passPurchaseTeamMatesGiftData.Faults(nameof(passPurchaseTeamMatesGiftData)),
        .. TeamGiftFaults(),
        .. initialReward.Faults(nameof(initialReward)),
        .. seasonPassRewardTargetDatas.SelectMany((step, i) => step?.Faults($"step {i + 1}") ?? [$"step {i + 1} is missing."]),
    ];

    private IEnumerable<string> TeamGiftFaults()
    {
        var isOnlyCoins = passPurchaseTeamMatesGiftData is [{ SelectRewardType: RewardTypes.Coin }];
        if (!isOnlyCoins)
            yield return $"{nameof(passPurchaseTeamMatesGiftData)}: the team's gift must be only coins, as in {{ \"Coin\": 100 }}.";
    }
}
