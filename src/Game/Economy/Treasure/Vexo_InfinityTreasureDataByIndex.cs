/*
 * Holds how an offer is paid for and what it gives, and checks that a bought one names its price
 * class.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <summary>One of the offers in a chain of the endless treasure.</summary>
public sealed record Vexo_InfinityTreasureDataByIndex(
    SaleOfferCardType OfferType, RewardList giveRewards, SaleOfferInAppBundleName BundleName = SaleOfferInAppBundleName.NoBundle)
    : RewardDataScriptable(giveRewards)
{
    /// <summary>
    /// A missing bundle is reported alone; the inherited checks run once it is named.
    /// </summary>
    public override IEnumerable<string> Faults(string place) =>
        OfferType == SaleOfferCardType.InAppPurchase && BundleName == SaleOfferInAppBundleName.NoBundle
            ? [$"{place}: a bought offer needs a bundleName, as in \"small_1\"."]
            : base.Faults(place);
}
