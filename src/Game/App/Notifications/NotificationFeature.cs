using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>Reminders on the desktop, and the one question whether the player wants them.</summary>
public sealed class NotificationFeature : IFeature
{
    private const string OpenKey = "GetNotificationOpenKey";
    private const string RewardKey = "GetNotificationRewardKey";

    /// <summary>Null when its figures can't be read.</summary>
    public LocalNotificationManager? Manager { get; private set; }

    private GameApp app = null!;
    private bool isAllowed;

    private GameRoot Game => app.Game;

    // A desktop that shows no notices is not worth the question.
    private bool IsDue => isAllowed && app.SceneController.isWonLastLevel
        && Game.MyDB.CurrentLevel >= Globalvariables.notificationShow && !Game.SPrefs.GetBool(OpenKey);

    public void PlugInto(GameApp app)
    {
        this.app = app;
        if (Game.Figures.Read<NotificationsData>() is not { } data) return;
        Manager = new(app, data);
        Game.Clocks.Mailbox.When(Game.Options.Outside.Notices.AreShown(), answer => isAllowed = answer.Result);
        app.Sockets.HomeSteps.Add(new HomeStep(() => IsDue, over => NotificationPopupOPen(data.Reward, over)), HomeStepOrder.Request);
        Game.Paused.Listen(RemindOfLives, app.Life);
        Game.Resumed.Listen(() => Manager.DeleteNotification((int)LocalNotificationID.On5LifeRestored), app.Life);
    }

    private void NotificationPopupOPen(RewardList reward, Action over)
    {
        var popup = new NotificationAllowPopup(app.Ui, Game.SPrefs.HasKey(RewardKey) ? null : reward);
        popup.Closed += () =>
        {
            Granted? granted = null;
            Game.SPrefs.InOneWrite(() =>
            {
                Game.SPrefs.SetBool(OpenKey, true);
                app.Settings.Notifications = popup.IsTurnedOn;
                if (popup.IsTurnedOn) granted = Game.Rewards.ClaimOnce(RewardKey, reward);
            });
            app.Ui.Rewards.PlayRewardChestAnimation(granted, over, app.Ui.Texts["Take your Reward"], isVisibleWatchAd: true);
        };
        app.Ui.Open(popup);
    }

    private void RemindOfLives()
    {
        if (Game.SPrefs.GetBool(OpenKey) && Game.HeartRefillTimer.FullAt is { } time)
            Manager!.AssignNotification(LocalNotificationID.On5LifeRestored, time);
    }
}
