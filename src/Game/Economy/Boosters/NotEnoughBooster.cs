using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Economy;

/// <summary>Shows what a booster does, and sells a pack of it to a player who has run out.</summary>
public sealed class NotEnoughBooster : Dialog
{
    /// <summary>Whether the player has bought the pack.</summary>
    public bool isClaimClicked { get; private set; }

    public TextButton BuyButton { get; }

    public NotEnoughBooster(GameApp app, Booster booster)
        : base(app.Ui, app.Ui.Texts[Globalvariables.boosterClaimPopupTitleTextKey + booster.Type])
    {
        var coinBar = new RewardCounter(Ui, RewardTypes.Coin);
        // Lifts the counter clear of the panel's edge.
        SetFigure(coinBar, hiddenHeight: -100);
        var mainBoosterImage = Ui.Picture($"rewards/{booster.Type}", 300);
        mainBoosterImage.Add(Ui.Heading($"x{BoosterPacks.Size}", TypeSize.Title)).Anchor = new(1, 0.86f);
        BuyButton = new PriceButton(Ui, Texts["Boosters/Buy"], booster.Price, Buy, 600);
        var boosterDescription = Ui.Caption(Texts[Globalvariables.boosterClaimPopupInfoTextKey + booster.Type], TypeSize.Large);
        Content.Put(Ui.Showpiece(mainBoosterImage), boosterDescription, BuyButton);

        void Buy()
        {
            if (isClaimClicked) return;
            var granted = new BoosterPacks(Ui.Game.Rewards).Buy(booster);
            if (granted is null)
            {
                app.ShowShopMenu(this);
                return;
            }
            isClaimClicked = true;
            BuyButton!.Shrink(scale: 0, seconds: 0.15);
            Ui.Rewards.PlayRewardCollectAnimation(granted, mainBoosterImage, Close);
        }
    }
}
