using Dornapel.Game.App;

namespace Dornapel.Game.Economy;

/// <summary>Only the first offer that is due is shown on coming home: one that would be missed stands before one that waits.</summary>
internal static class OfferOrder
{
    public const int StarterOffer = HomeStepOrder.Offer;
    public const int SpecialOffer = HomeStepOrder.Offer + 10;
    public const int Savings = HomeStepOrder.Offer + 20;
    public const int Vip = HomeStepOrder.Offer + 30;
    public const int NoAds = HomeStepOrder.Offer + 40;
}
