using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>Chains of offers that are claimed strictly in order and have no end.</summary>
public sealed class EndlessTreasure(GameApp app, EndlessTreasureData data)
{
    public const int MaxCardShow = 6;

    /// <summary>The turns: the periods in which the treasure runs.</summary>
    public StaticEndlessTreasureEventTimer Turns { get; } = new(app.Game, data);

    private SPrefs Prefs => app.Game.SPrefs;

    /// <summary>Returns the index in the chain of the first unclaimed offer.</summary>
    public int GetCurrentOfferCount(SidePanels panel) => PositionOf(panel, slot: 0) % data.AllSaleOfferData(panel).Count;

    /// <param name="slot">0 for the offer that can be claimed now.</param>
    public Vexo_InfinityTreasureDataByIndex OfferAt(SidePanels panel, int slot) =>
        data.AllSaleOfferData(panel)[PositionOf(panel, slot) % data.AllSaleOfferData(panel).Count];

    /// <summary>
    /// Returns the id of the pack at this slot. The id is the same in every round of the chain, so each pack is sold once a day.
    /// </summary>
    public string PackOf(SidePanels panel, int slot) =>
        $"Treasure {panel} {PositionOf(panel, slot) % data.AllSaleOfferData(panel).Count}";

    /// <summary>
    /// Claims the first unclaimed offer. Returns null if <paramref name="offerIndex"/> is another one, as on a second press, or
    /// if its pack was bought today. An advertisement that ends after the turn is still paid.
    /// </summary>
    public Granted? Claim(SidePanels panel, int offerIndex)
    {
        var offer = OfferAt(panel, slot: 0);
        return offer.OfferType == SaleOfferCardType.InAppPurchase
            ? app.Buy(MiscEvents.none, offer.giveRewards, IsFirst, SaveCurrenyOfferCount, PackOf(panel, slot: 0))
            : app.Game.Rewards.Claim(offer.giveRewards, IsFirst, SaveCurrenyOfferCount);

        bool IsFirst() => offerIndex == GetCurrentOfferCount(panel);

        void SaveCurrenyOfferCount()
        {
            var stored = Math.Max(0, Prefs.GetInt(KeyOf(panel)));
            var next = PositionOf(panel, slot: 0) + 1;
            Prefs.SetInt(KeyOf(panel), next);
            var deed = Turns.DeedOf(panel);
            // An advertisement's reward has a deed of its own, because another device without advertisements may have skipped that offer
            // and reached a later one.
            if (offer.OfferType == SaleOfferCardType.watchAd)
                app.Game.PaidDeeds.Name([(deed, []), (PaidDeeds.Of(deed, $"{offer.OfferType}"), offer.giveRewards)]);
            else
            {
                // Skipped offers count too, because the other devices take this count as their position in the chain.
                var passedOffers = next - stored;
                app.Game.PaidDeeds.Name(deed, howOften: passedOffers);
            }
        }
    }

    /// <summary>
    /// Returns the position from the start of the first round. Offers that need an advertisement are skipped if there are none to watch.
    /// </summary>
    private int PositionOf(SidePanels panel, int slot)
    {
        var offers = data.AllSaleOfferData(panel);
        // In a chain of nothing but advertisements, skipping them would never end.
        var skipsAds = !app.Ui.Ads.IsServed && offers.Any(offer => offer.OfferType != SaleOfferCardType.watchAd);
        var position = Math.Max(0, Prefs.GetInt(KeyOf(panel)));
        SkipAds();
        for (var i = 0; i < slot; i++)
        {
            position++;
            SkipAds();
        }
        return position;

        void SkipAds()
        {
            while (skipsAds && offers[position % offers.Count].OfferType == SaleOfferCardType.watchAd) position++;
        }
    }

    internal static string KeyOf(SidePanels panel) =>
        DBKeys.totalSaleOfferCollectedRewardCount + (panel == SidePanels.MainPanel ? "" : $"{panel}");
}
