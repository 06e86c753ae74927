using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Home;

/// <summary>Tells the player that they have too few stars. Levels bring more, and an advertisement brings one.</summary>
public sealed class NotEnoughBuildPanel : Dialog, IAdRewardProvider
{
    private bool hasWatchedAd;

    /// <param name="leaveTasks">Called if the player closes the panel without getting a star.</param>
    public NotEnoughBuildPanel(GameApp app, Action leaveTasks) : base(app.Ui, app.Ui.Texts["Rooms/NoStars/Title"])
    {
        var isLevelLeft = app.Levels.IsAnyLeft;
        Content.Put(
            Ui.Showpiece("rewards/Star", 280),
            Ui.Text(Texts[isLevelLeft ? "Rooms/NoStars/Text" : "LastLevel/Text"], TypeSize.Large),
            isLevelLeft && app.Doors.Has(Door.Level) ? Ui.MainButton(Texts["Button/Play"], Play) : null,
            Ui.AdButton(Texts["Rooms/NoStars/Watch"], this, 520));
        Closed += () =>
        {
            if (!hasWatchedAd) leaveTasks();
        };

        void Play()
        {
            Close();
            app.Doors.Open(Door.Level);
        }
    }

    // WatchAdTypes has no value for this panel, so it shares that of the daily quests.
    public void WatchAds() => Ui.Ads.ShowRewardedAd(this, shown: null, WatchAdTypes.DailyQuest);

    public void GiveAdWatchReward()
    {
        var granted = Ui.Game.Rewards.Grant([new(RewardTypes.Star, 1)]);
        hasWatchedAd = true;
        Close();
        Ui.Rewards.FlyToCounters(granted);
    }
}
