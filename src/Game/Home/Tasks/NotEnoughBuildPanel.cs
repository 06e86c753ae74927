using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Home;

/// <summary>A task is too dear: stars come from levels, or one from an advertisement.</summary>
public sealed class NotEnoughBuildPanel : Dialog, IAdRewardProvider
{
    private bool isPaid;

    /// <param name="leaveTasks">Whoever goes without a star leaves the tasks, too.</param>
    public NotEnoughBuildPanel(GameApp app, Action leaveTasks) : base(app.Ui, app.Ui.Texts["Rooms/NoStars/Title"])
    {
        var isAnyLeft = app.Levels.IsAnyLeft;
        Content.Put(
            Ui.Showpiece("rewards/Star", 280),
            Ui.Text(Texts[isAnyLeft ? "Rooms/NoStars/Text" : "LastLevel/Text"], TypeSize.Large),
            isAnyLeft && app.Doors.Has(Door.Level) ? Ui.MainButton(Texts["Button/Play"], Play) : null,
            Ui.AdButton(Texts["Rooms/NoStars/Watch"], this, 520));
        Closed += () =>
        {
            if (!isPaid) leaveTasks();
        };

        void Play()
        {
            Close();
            app.Doors.Open(Door.Level);
        }
    }

    public void WatchAds() => Ui.Ads.ShowRewardedAd(this, null, WatchAdTypes.DailyQuest);

    public void GiveAdWatchReward()
    {
        var granted = Ui.Game.Rewards.Grant([new(RewardTypes.Star, 1)]);
        isPaid = true;
        Close();
        Ui.Rewards.FlyToCounters(granted);
    }
}
