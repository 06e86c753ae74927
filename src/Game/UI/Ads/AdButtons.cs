using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

public static class AdButtons
{
    /// <summary>A blue button that shows an advertisement. It loads one, and is visible only while one is ready.</summary>
    /// <param name="isOffered">A further condition for the button to be visible.</param>
    public static TextButton AdButton(
        this Ui ui, Words words, IAdRewardProvider provider, float width = 380, float height = 132, Func<bool>? isOffered = null)
    {
        var button = new TextButton(ui.Stage, Tint.Blue, words, width, height, ui.Art["shop/WatchAd"]) { Name = "Watch", RestSeconds = 1 };
        button.Pressed += provider.WatchAds;
        ui.Follow(button, () => button.IsVisible = ui.Ads.IsReady && (isOffered is null || isOffered()));
        ui.Ads.LoadRewardedAd("WatchAdButton");
        return button;
    }
}
