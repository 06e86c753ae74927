using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>Lists the event progress that the player would lose by giving up the level, and offers to play on.</summary>
public sealed class Vexo_WeeklyMenuProgressLossUIPanel : Dialog
{
    public TextButton CoinButton { get; }

    public TextButton AdButton { get; }

    /// <param name="playOn">Called when the player chooses to pay the coins.</param>
    public Vexo_WeeklyMenuProgressLossUIPanel(Vexo_EventsStarterController events, int coins, Action playOn, IAdRewardProvider ads)
        : base(events.App.Ui, events.App.Ui.Texts["WeeklyMenu/Loss"], Theme.Red)
    {
        SetFigure("characters/ChefWorried", 460, hiddenHeight: 40);
        var entries = Ui.Inset(events.GetEventStateDataOfRunningEvent().Select(
            entry => new Column(Gap.None, Ui.Picture(entry.targetDisplayImage, 128), Ui.Heading($"x{entry.addedProgress}"))));
        entries.Wraps = true;
        CoinButton = new PriceButton(Ui, Texts["Button/PlayOn"], coins, playOn);
        AdButton = Ui.Button(Texts["OutOfMoves/Watch"], ads.WatchAds, width: 520, icon: "shop/WatchAd");
        SetWatchAdState(adState: false);
        Content.Put(entries, Ui.Text(Texts["WeeklyMenu/LossText"]), CoinButton, AdButton);
    }

    /// <summary>Whether there is any progress to lose.</summary>
    public static bool CanShowView(Vexo_EventsStarterController events) => events.GetEventStateDataOfRunningEvent().Count > 0;

    /// <param name="adState">Whether the advertisement has been used, which leaves only the coins.</param>
    public void SetWatchAdState(bool adState) => AdButton.IsVisible = !adState && Ui.Ads.IsServed;
}
