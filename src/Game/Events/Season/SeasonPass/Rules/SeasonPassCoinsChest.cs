using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Season;

/// <summary>The Bonus Bank. Keys beyond the last step fill it with coins. It opens only once, and only for buyers of the pass.</summary>
public sealed record SeasonPassCoinsChest(
    Vexo_VerirEduzData seasonPassData, int Keys, bool IsBought, bool IsSeasonPassCoinsChestRewardCollected)
{
    public SeasonPassCoinsChestState seasonPassCoinsChestState =>
        !IsSeasonPassChestActive ? SeasonPassCoinsChestState.NOT_ACTIVE
        : !IsBought ? SeasonPassCoinsChestState.ACTIVE
        : IsSeasonPassCoinsChestRewardCollected ? SeasonPassCoinsChestState.REWARDS_CLAIMED
        : SeasonPassCoinsChestState.READY_TO_CLAIM_REWARDS;

    public bool IsSeasonPassChestActive => keysUsedInChest >= 0;

    public bool CanClaimSeasonPassCoinsChest => seasonPassCoinsChestState == SeasonPassCoinsChestState.READY_TO_CLAIM_REWARDS;

    /// <summary>Whether further keys bring nothing, because the bank is claimed or can't hold any coins.</summary>
    public bool IsClosed =>
        IsSeasonPassChestActive && (IsSeasonPassCoinsChestRewardCollected || Info.totalEquivalentKeysForGoldenChest == 0);

    public int currentCoinsCount => CoinsOf(Portions);

    /// <summary>The coins that the bank holds after one more portion.</summary>
    public int nextCoinsRewardTarget => CoinsOf(Portions + 1L);

    /// <summary>The keys beyond the last step. Negative until the player reaches it.</summary>
    private int keysUsedInChest => Keys - seasonPassData.GetTotalRequiredRewardKeys();

    private Vexo_VerirEduzRewardInfo Info => seasonPassData.passRewardData;

    private int Portions
    {
        get
        {
            var keysPerPortion = Info.totalEquivalentKeysForGoldenChest;
            return keysPerPortion > 0 ? Math.Max(0, keysUsedInChest) / keysPerPortion : 0;
        }
    }

    public RewardList GetClaimableRewardData() => currentCoinsCount > 0
        ? [new(RewardTypes.Coin, currentCoinsCount), .. Info.seasonPassChestRewardData]
        : Info.seasonPassChestRewardData;

    private int CoinsOf(long portions) => (int)Math.Min(portions * Info.totalEquivalentCoinsForGoldenChest, int.MaxValue);
}
