/*
 * Pays a reward for each watched advertisement and keeps the count in the stored preferences. A
 * press goes to WatchAds, the source of advertisements calls GiveAdWatchReward back, and
 * ShowProgress redraws the bar from the stored count.
 */
using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.UI;

/// <summary>A button that pays a little for each advertisement, and much more for every fifth. A bar shows the progress.</summary>
public sealed class Vexo_FreeRewardWatchAdLogic : Row, IAdRewardProvider
{
    /// <summary>
    /// Players' progress is stored under this exact spelling, so changing it would start them again
    /// at 0.
    /// </summary>
    public const string ProgressKey = "wahtchaddData";
    private const int WatchesToFinalReward = 5;

    public TextButton m_watchAdButton { get; }

    public ProgressBar ProgressImage { get; }

    /// <summary>
    /// Clamped to 0–4, so a stored 7 counts as 4 and a stored -1 as 0.
    /// </summary>
    private int Progress => Math.Clamp(ui.Game.SPrefs.GetInt(ProgressKey), 0, WatchesToFinalReward - 1);

    private readonly Ui ui;
    private readonly RewardList m_rewards;
    private readonly RewardList m_finalReward;

    public Vexo_FreeRewardWatchAdLogic(Ui ui, RewardList m_rewards, RewardList m_finalReward) : base(Gap.Medium)
    {
        this.ui = ui;
        this.m_rewards = m_rewards;
        this.m_finalReward = m_finalReward;
        ProgressImage = Add(new ProgressBar(ui.Stage, 400));
        m_watchAdButton = Add(ui.Button(ui.Texts["FreeReward/Watch"], WatchAds, Tint.Green, width: 320, icon: "shop/WatchAd"));
        ShowProgress();
    }

    public void WatchAds() => ui.Ads.ShowRewardedAd(this, shown: null, WatchAdTypes.DailyQuest);

    public void GiveAdWatchReward()
    {
        // Going from 0 to 1 pays m_rewards. From 4, (4 + 1) % 5 gives 0, which pays m_finalReward
        // and starts a new round.
        var newProgress = (Progress + 1) % WatchesToFinalReward;
        var rewards = newProgress == 0 ? m_finalReward : m_rewards;
        var granted = ui.Game.Rewards.Claim(rewards, isDue: () => true, mark: () => ui.Game.SPrefs.SetInt(ProgressKey, newProgress));
        ShowProgress();
        ui.Rewards.PlayRewardChestAnimation(granted);
    }

    /// <summary>
    /// At 4 the bar stands at 0.8 with "4/5". The fifth watch leads to "0/5", so a full bar is
    /// never shown.
    /// </summary>
    private void ShowProgress()
    {
        ProgressImage.Value = Progress / (float)WatchesToFinalReward;
        ProgressImage.Text = $"{Progress}/{WatchesToFinalReward}";
    }
}
