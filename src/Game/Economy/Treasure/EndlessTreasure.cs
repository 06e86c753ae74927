using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>Chains of offers that are claimed strictly in order and have no end.</summary>
public sealed class EndlessTreasure(GameApp app, EndlessTreasureData data)
{
    public const int MaxCardShow = 6;

    /// <summary>The periods in which the treasure runs.</summary>
    public StaticEndlessTreasureEventTimer Periods { get; } = new(app.Game, data);

    private SPrefs Prefs => app.Game.SPrefs;

    /// <summary>Returns the first unclaimed offer's index in the chain.</summary>
    public int GetCurrentOfferCount(SidePanels panel) => PositionOf(panel, slot: 0) % data.AllSaleOfferData(panel).Count;

    /// <param name="slot">0 for the offer that can be claimed now.</param>
    public Vexo_InfinityTreasureDataByIndex OfferAt(SidePanels panel, int slot) =>
        data.AllSaleOfferData(panel)[PositionOf(panel, slot) % data.AllSaleOfferData(panel).Count];

    /// <summary>
    /// Returns the id of the pack at this slot. It is the same in every round of the chain, so each pack is sold only once a day.
    /// </summary>
    public string PackOf(SidePanels panel, int slot) =>
        $"Treasure {panel} {PositionOf(panel, slot) % data.AllSaleOfferData(panel).Count}";

    /// <summary>
    /// Claims the first unclaimed offer. Returns null if its index isn't <paramref name="offerIndex"/>, as on a second press, or if its
    /// pack was bought today. A treasure that closes during an advertisement still pays for it.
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
            var deed = Periods.DeedOf(panel);
            // The step in the chain is a deed without rewards, and the advertisement's reward is a second deed: another device without
            // advertisements may have taken the same step, but not the reward.
            if (offer.OfferType == SaleOfferCardType.watchAd)
                app.Game.PaidDeeds.SetDeed([(deed, []), (PaidDeeds.Of(deed, $"{offer.OfferType}"), offer.giveRewards)]);
            else
            {
                // Skipped offers count too, because the other devices take this count as their position in the chain.
                var passedOffers = next - stored;
                app.Game.PaidDeeds.SetDeed(deed, howOften: passedOffers);
            }
        }
    }

    /// <summary>
    /// Returns the position, counted from the start of the first round. If there are no advertisements to watch, the offers that need one
    /// are skipped.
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
