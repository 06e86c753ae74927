namespace Dornapel.Game.Economy;

/// <summary>What a card of the endless treasure asks for.</summary>
public enum SaleOfferCardType
{
    free = 1,
    watchAd = 2,
    InAppPurchase = 3,
}
