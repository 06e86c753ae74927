using Dornapel.Game.App;

namespace Dornapel.Game.Economy;

/// <summary>
/// The order of the offers on coming home. Only the first that is due is shown, so offers that would be missed come before those that
/// can wait.
/// </summary>
internal static class OfferOrder
{
    public const int StarterOffer = HomeStepOrder.Offer;
    public const int SpecialOffer = HomeStepOrder.Offer + 10;
    public const int Savings = HomeStepOrder.Offer + 20;
    public const int Vip = HomeStepOrder.Offer + 30;
    public const int NoAds = HomeStepOrder.Offer + 40;
}
