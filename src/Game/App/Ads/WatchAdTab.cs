using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.App;

/// <summary>
/// A card that pays stars for an advertisement. While no advertisement is ready, the card says so instead of showing its button.
/// </summary>
public sealed class WatchAdTab : Column, IAdRewardProvider
{
    /// <summary>The sound of a star that lands, after an advertisement has paid it.</summary>
    internal const string StarSound = nameof(AudioName.HammerGotoCastlePopupBarClip);

    public TextButton AdButton { get; }

    private readonly Ui ui;
    private readonly int reqBuild;
    private readonly WatchAdTypes adType;

    /// <param name="reqBuild">The number of stars.</param>
    public WatchAdTab(Ui ui, int reqBuild = 1, WatchAdTypes adType = WatchAdTypes.HammerAd) : base(Gap.None)
    {
        this.ui = ui;
        this.reqBuild = reqBuild;
        this.adType = adType;
        FillsWidth = true;
        AdButton = ui.SmallButton(ui.Texts["FreeReward/Watch"], WatchAds, width: 280, icon: "shop/WatchAd");
        var loading = ui.Caption(ui.Texts["Ads/Loading"], TypeSize.Small);
        Add(ui.Card(new RewardCell(ui, new(RewardTypes.Star, reqBuild), 120), new Spacer(), loading, AdButton));
        // Shows either the button or the caption for as long as the card is there.
        _ = new RewardedAdLoadController(ui, loading, AdButton);
    }

    public void WatchAds() => ui.Ads.ShowRewardedAd(this, shown: null, adType);

    public void GiveAdWatchReward()
    {
        AdButton.IsEnabled = false;
        ui.Game.Rewards.Grant([new(RewardTypes.Star, reqBuild)]);
        // The more stars there are, the faster they follow each other: from ten stars on, every 0.12 seconds.
        var secondsBetween = 0.25 - 0.13 * Math.Clamp(reqBuild / 10.0, 0, 1);
        ui.ItemMover.MoveStars(reqBuild, AdButton, StarSound, secondsBetween, landed: () => AdButton.DoClickAnimation());
        ui.Stage.Clocks.Real.After(reqBuild * secondsBetween, () => AdButton.IsEnabled = true, Life);
    }
}
