using Dornapel.Game.App;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>The free coins: a row of the shop, and a side button while they can be collected.</summary>
public sealed class FreeCoinsFeature : IFeature
{
    /// <summary>Null if the figures of the free coins are invalid.</summary>
    public FreeCoins? Coins { get; private set; }

    public void PlugInto(GameApp app)
    {
        var ui = app.Ui;
        var game = app.Game;
        game.CloudSave.UserData.FollowTexts(FreeCoins.FreeCoinString);
        // A claim made while the clock was far off is undone when the clock is corrected.
        game.Days.Remember(FreeCoins.FreeCoinString);
        if (game.Figures.Read<FreeCoinsData>() is not { } data)
        {
            game.Log.Warn("FreeCoinsData is not assigned!");
            return;
        }
        var coins = new FreeCoins(game, data);
        Coins = coins;
        app.Sockets.ShopRows.Add(width => new Vexo_FreeCoinsPanel(ui, coins, width), ShopRowOrder.BelowPacks);
        app.Sockets.SideButtons.Add(new("Free coins", "shop/SideFreeCoins", State, Open) { PrefersRight = true }, SideOrder.FreeCoins);
        app.Sockets.TesterActions.Add(new("Free coins", "Make them due", () => game.SPrefs.DeleteKey(FreeCoins.FreeCoinString)));

        SideButtonState? State() => coins.CanCollectFreeCoins ? new() { CanCollect = true, Caption = ui.Texts["FreeCoins/Title"] } : null;

        void Open()
        {
            const float gapBelowFigure = 30;
            var dialog = new Dialog(ui, ui.Texts["FreeCoins/Title"], Theme.Green) { Name = "FreeCoins" };
            dialog.SetFigure("shop/FreeCoins", 380, hiddenHeight: -gapBelowFigure);
            dialog.Content.Add(new Vexo_FreeCoinsPanel(ui, coins));
            ui.Open(dialog);
        }
    }
}
