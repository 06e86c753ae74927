using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <summary>One kind of pass.</summary>
/// <param name="OfferLastDays">So many days it runs, the day of the purchase included.</param>
public sealed record Vexo_VIPPassData(VipOfferType OfferType, int OfferLastDays, RewardList OnPurchaseRewards, RewardList DailyRewards)
{
    public IEnumerable<string> Faults(string place) =>
    [
        .. Check.Within(OfferLastDays, 1, 3660, $"{place}, offerLastDays"),
        .. OnPurchaseRewards.Faults($"{place}, onPurchaseRewards"),
        .. DailyRewards.Faults($"{place}, dailyRewards"),
    ];
}
