/*
 * Shows the rewards of the free coins with the wait and the button, laid out as a shop row if a
 * width is given and as a column otherwise. Init sets the countdown and the button from FreeCoins;
 * it is handed to ui.Follow and is also called right after a claim. The panel stores nothing about
 * the wait itself, so FreeCoins alone decides what is shown.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Economy;

/// <summary>The free coins with their countdown and button. The shop shows them as a row, and their own panel as a column.</summary>
public sealed class Vexo_FreeCoinsPanel : Column
{
    public TextButton ClaimButon { get; }

    public Label TimerText { get; }

    private readonly Ui ui;
    private readonly FreeCoins coins;

    /// <param name="rowWidth">The width of the row. Null makes a column.</param>
    public Vexo_FreeCoinsPanel(Ui ui, FreeCoins coins, float? rowWidth = null) : base(Gap.Medium)
    {
        this.ui = ui;
        this.coins = coins;
        TimerText = ui.Caption("");
        if (rowWidth is { } width)
        {
            // The row has a fixed space for the rewards, so they are fitted into 470 by 60 beside
            // the button, while the column has room for a grid.
            ClaimButon = ui.SmallButton(ui.Texts["Collect"], OnClaimButtonClick, width: 256);
            var amounts = coins.Rewards.Select(reward => new Row(
                Gap.Tiny, new Sprite(ui.Art.GetRewardSprite(reward.SelectRewardType)) { Size = new(52) },
                ui.Caption(Words.Join(["+", RewardCell.TextOf(ui.Texts, reward)]))));
            Add(ShopController.LowRow(
                ui, "shop/FreeCoins", ui.Texts["FreeCoins/Title"], new Fitted(new Row(Gap.Small, amounts), 470, 60),
                new Column(Gap.None, TimerText, ClaimButon), width));
        }
        else
        {
            ClaimButon = ui.MainButton(ui.Texts["Collect"], OnClaimButtonClick);
            FillsWidth = true;
            TimerText.FontSize = TypeSize.Large;
            Put(
                ui.Inset(new RewardGrid(ui, coins.Rewards, 240, maxItemCountInRow: 3)), ui.Text(ui.Texts["FreeCoins/Every"]),
                TimerText, ClaimButon);
        }
        ui.Follow(this, Init);
    }

    public void OnClaimButtonClick()
    {
        // The claim comes first, because the animation is given what was granted.
        var granted = coins.Claim();
        ui.Rewards.PlayRewardChestAnimation(granted, header: ui.Texts["Free Coin!"], isVisibleWatchAd: true);
        Init();
    }

    /// <summary>Updates the countdown and the button.</summary>
    private void Init()
    {
        var isDue = coins.CanCollectFreeCoins;
        ClaimButon.IsEnabled = isDue;
        ClaimButon.Words = ui.Texts[isDue ? "Collect" : "Claim"];
        // Rounding up shows a remainder of 0.4 seconds as 1 second, since 0 stands for the ready
        // text. For example, 3599.2 seconds become 3600, which is just enough for the text with
        // hours: 1 hour, 0 minutes, 0 seconds.
        SetButtonText(isDue ? 0 : (int)Math.Ceiling(coins.Left.TotalSeconds));
    }

    /// <summary>Shows the time until the coins can be collected.</summary>
    private void SetButtonText(int seconds) => TimerText.Words = seconds == 0
        ? ui.Texts["FreeCoins/Ready"]
        : ui.Texts[
            seconds >= 3600 ? "FreeCoins/Hours" : "FreeCoins/Minutes",
            ("hours", seconds / 3600), ("minutes", seconds / 60 % 60), ("seconds", seconds % 60)];
}
