using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <summary>A kind of VIP pass.</summary>
/// <param name="OfferLastDays">The number of days that the pass runs, including the day of the purchase.</param>
public sealed record Vexo_VIPPassData(VipOfferType OfferType, int OfferLastDays, RewardList OnPurchaseRewards, RewardList DailyRewards)
{
    public IEnumerable<string> Faults(string place) =>
    [
        .. Check.Within(OfferLastDays, 1, 3660, $"{place}, offerLastDays"),
        .. OnPurchaseRewards.Faults($"{place}, onPurchaseRewards"),
        .. DailyRewards.Faults($"{place}, dailyRewards"),
    ];
}
