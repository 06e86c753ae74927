/*
 * Lays out a banner as wide as the stage, with the card's picture and its fitted headline.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>A banner that advertises the game itself.</summary>
public sealed class HouseBanner : Node
{
    public HouseBanner(Ui ui, HouseCard card)
    {
        Size = new(Stage.Width, 150);
        // BakeryAdNetwork sets Y as the top edge: at a height of 150, the Top position is -150.
        Pivot = TopLeft;
        Add(ui.Picture($"shell/HouseBanner{card.Name}")).Place = Size / 2;
        var headline = ui.Heading(ui.Texts[$"HouseAd/{card.Name}"], TypeSize.Large, card.HeadlineRim);
        Add(new Fitted(headline, 560, Height) { Place = new(580, Height / 2) });
    }
}
