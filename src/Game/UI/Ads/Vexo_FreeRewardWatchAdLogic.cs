using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.UI;

/// <summary>A button that pays a little for each advertisement, and much more for every fifth. A bar shows how near that is.</summary>
public sealed class Vexo_FreeRewardWatchAdLogic : Row, IAdRewardProvider
{
    public const string ProgressKey = "wahtchaddData";
    private const int Watches = 5;

    public TextButton WatchAdButton { get; }

    public ProgressBar Bar { get; }

    private int Progress => Math.Clamp(ui.Game.SPrefs.GetInt(ProgressKey), 0, Watches - 1);

    private readonly Ui ui;
    private readonly RewardList rewards;
    private readonly RewardList finalReward;

    public Vexo_FreeRewardWatchAdLogic(Ui ui, RewardList rewards, RewardList finalReward) : base(Gap.Medium)
    {
        (this.ui, this.rewards, this.finalReward) = (ui, rewards, finalReward);
        Bar = Add(new ProgressBar(ui.Stage, 400));
        WatchAdButton = Add(ui.Button(ui.Texts["FreeReward/Watch"], WatchAds, Tint.Green, width: 320, icon: "shop/WatchAd"));
        ShowProgress();
    }

    public void WatchAds()
    {
        if (ui.Ads.IsReady) ui.Ads.ShowRewardedAd(this, null, WatchAdTypes.DailyQuest);
        else ui.Toast("Ads Not Ready. Please try again.");
    }

    public void GiveAdWatchReward()
    {
        var next = (Progress + 1) % Watches;
        var granted = ui.Game.Rewards.Claim(next == 0 ? finalReward : rewards, () => true, () => ui.Game.SPrefs.SetInt(ProgressKey, next));
        ShowProgress();
        ui.Rewards.PlayRewardChestAnimation(granted);
    }

    private void ShowProgress() => (Bar.Value, Bar.Text) = (Progress / (float)Watches, $"{Progress}/{Watches}");
}
