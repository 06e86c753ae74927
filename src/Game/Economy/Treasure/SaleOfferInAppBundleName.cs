namespace Dornapel.Game.Economy;

/// <summary>The price class of an offer, for a store that takes money.</summary>
public enum SaleOfferInAppBundleName
{
    small_1 = 0,
    small_2 = 1,
    medium_1 = 2,
    large_1 = 3,
    NoBundle = 100,
}
