namespace Dornapel.Game.Economy;

/// <summary>The price of an offer of the endless treasure.</summary>
public enum SaleOfferCardType
{
    free = 1,
    watchAd = 2,
    InAppPurchase = 3,
}
