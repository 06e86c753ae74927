/*
 * Lays out the pack's moves, title, rewards and buy button in a row, and handles the purchase. A
 * press asks the app to add the rewards; the moves are left to the addMoves callback, which runs
 * in the completion step passed along with them.
 */
using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.LevelScreens;

/// <summary>The card that sells a pack of moves.</summary>
internal sealed class OutOfMoveIAPHandler : Row
{
    private const string PackId = "Moves";

    /// <param name="addMoves">Called with the number of moves, once the other rewards have been shown.</param>
    public OutOfMoveIAPHandler(GameApp app, OutOfMoveIAPDatas datas, Action<int> addMoves) : base(Gap.Small)
    {
        var ui = app.Ui;
        Ground = ui.Art[Theme.Purple.Card];
        Width = 900;
        Padding = new(Gap.Large, Gap.Medium, Gap.Large, Gap.Large);
        var buy = new PackButton(ui, PackId, width: 220);
        // Listens for the end of the reward animation, and shows the button again two seconds
        // after it.
        var buttonHider = new IAPAnimationListner(ui, buy);
        buy.Pressed += () =>
        {
            var isBought = app.AddRewards(MiscEvents.none, datas.Rewards, PackId, () =>
            {
                // Without this the button would stay hidden after a purchase, as only this event
                // brings it back.
                ui.Game.GameDelegates.RaiseonShopIapRewardAnimationEnd();
                addMoves(datas.HowManyMoves);
            });
            // If nothing was bought, the button stays visible and can be pressed again.
            if (isBought) buttonHider.OnShopIapRewardAnimationStart();
        };
        var movesTxt = new MovesCoin(ui, datas.HowManyMoves, size: 130);
        var descTxt = ui.Heading(ui.Texts["Free Moves"], TypeSize.Tiny, Theme.Purple);
        var headingText = ui.Heading(ui.Translate(datas.BundleName), TypeSize.Body, Theme.Purple);
        var rewardHolders = new RewardGrid(ui, datas.Rewards, size: 110, maxItemCountInRow: 3);
        Put(new Column(Gap.None, movesTxt, descTxt), new Spacer(), new Column(Gap.None, headingText, rewardHolders), new Spacer(), buy);
    }
}
