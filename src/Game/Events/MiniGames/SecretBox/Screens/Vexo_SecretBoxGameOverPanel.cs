/*
 * Builds one dialog in three forms, chosen by PanelMode, around a grid of the rewards on the
 * board. Continuing, by coins or by advertisement, closes the dialog and hands over to the view,
 * and so does giving up. Collecting goes to the controller first, then shows what was granted and
 * closes both dialog and view.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The three ways out of a game: giving up at the bomb, leaving with the rewards on the board, and the big win.</summary>
public sealed class Vexo_SecretBoxGameOverPanel : Dialog, IAdRewardProvider
{
    public enum PanelMode
    {
        /// <summary>Giving up at the bomb. The code also calls the bomb coal or glove.</summary>
        glove_quit = 0,
        normal_quit = 1,
        grandPrize_quit = 2,
    }

    /// <summary>
    /// Indexed by the value of PanelMode, so the order must match the enum: normal_quit is 1 and
    /// gives SecretBox/Quit.
    /// </summary>
    private static readonly string[] Titles = ["SecretBox/GameOver", "SecretBox/Quit", "SecretBox/BigWin"];

    private readonly Vexo_SecretBoxController box;
    private readonly Vexo_SecretBoxView view;

    public Vexo_SecretBoxGameOverPanel(Ui ui, Vexo_SecretBoxController box, Vexo_SecretBoxView view, PanelMode panelStatus) : base(
        ui, ui.Texts[Titles[(int)panelStatus]], panelStatus == PanelMode.glove_quit ? Theme.Red : Theme.Gold,
        hasCross: panelStatus != PanelMode.grandPrize_quit, width: 960)
    {
        this.box = box;
        this.view = view;
        // If there is no current game, the grid gets an empty list.
        var boardToDisplayItem = ui.Inset(new RewardGrid(ui, box.Current?.Board ?? [], 156));
        if (panelStatus == PanelMode.glove_quit) ShowGameOverWithGlove();
        else if (panelStatus == PanelMode.normal_quit) ShowGameQuit();
        else ShowGameBigWin();

        void ShowGameOverWithGlove()
        {
            SetFigure("minigames/SecretBomb", 340, hiddenHeight: -40);
            var giveUp = ui.Button(Texts["SecretBox/GiveUp"], GiveUpClicked, Tint.Red);
            giveUp.IsCostly = true;
            Content.Put(
                ui.Text(Texts["SecretBox/Bomb"], TypeSize.Large), boardToDisplayItem, ui.Text(Texts["SecretBox/WillBeLost"]),
                Vexo_SecretBoxView.ContinueButton(ui, box.currentContinueAmount, PlayWithCoinClicked),
                new Row(Gap.Medium,
                    giveUp,
                    ui.AdButton(Texts["MiniGames/Free"], this, isOffered: IsAdOffered)));
            // The counter belongs to this form because continuing can cost coins.
            Below.Put(new RewardCounter(ui, RewardTypes.Coin));
        }

        // While continuing is free, no advertisement is needed.
        bool IsAdOffered() => box is { currentContinueAmount: > 0, Current.isWatchAdUsed: false };

        // Staying only closes the dialog and leaves the game as it is.
        void ShowGameQuit()
        {
            Content.Put(boardToDisplayItem, ui.Text(Texts["SecretBox/NoGrandPrize"]), ui.MainButton(Texts["SecretBox/Stay"], Close),
                ui.Button(Texts["SecretBox/CollectAndQuit"], CollectAndQuitClicked, width: 520));
        }

        void ShowGameBigWin()
        {
            SetFigure("minigames/SecretGrandPrize", 560, hiddenHeight: -20);
            Content.Put(ui.Text(Texts["SecretBox/ClaimRewards"], TypeSize.Large), boardToDisplayItem,
                ui.MainButton(Texts["SecretBox/Collect"], CollectAndQuitClicked));
        }
    }

    public void WatchAds() => Ui.Ads.ShowRewardedAd(this, shown: null, WatchAdTypes.SecretBox);

    /// <summary>
    /// Continues through a different method of the view than the coin button does, which keeps the
    /// two ways of paying apart.
    /// </summary>
    public void GiveAdWatchReward()
    {
        Close();
        view.WatchAdToContinueClicked();
    }

    private void PlayWithCoinClicked()
    {
        Close();
        view.ContinueAndRetryButtonClicked();
    }

    /// <summary>
    /// Nothing is collected on this way out; the view does the rest.
    /// </summary>
    private void GiveUpClicked()
    {
        Close();
        view.CloseMenuWithoutActionButton();
    }

    private void CollectAndQuitClicked()
    {
        // Must come first, because the animation needs the granted rewards.
        var granted = box.CollectAndQuit();
        Ui.Rewards.PlayRewardChestAnimation(granted, isVisibleWatchAd: true);
        Close();
        view.Close();
    }
}
