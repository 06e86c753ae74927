namespace Dornapel.Game.App;

/// <summary>Reminders on the desktop, and the question whether the player wants them.</summary>
public sealed class NotificationFeature : IFeature
{
    public void PlugInto(GameApp app)
    {
        var game = app.Game;
        if (game.Figures.Read<NotificationsData>() is not { } data) return;
        // The save remembers the reward, so that no other device pays it again.
        app.Game.CloudSave.UserData.FollowNumbers(NotificattionPopUp.RewardKey);
        var manager = new LocalNotificationManager(app, data);
        var question = new NotificattionPopUp(app, data.Reward);
        question.CheckNotificationAllowed();
        app.Sockets.HomeSteps.Add(question, HomeStepOrder.Request);
        game.Paused.Listen(RemindOfLives, app.Life);
        game.Resumed.Listen(() => manager.DeleteNotification((int)LocalNotificationID.On5LifeRestored), app.Life);

        void RemindOfLives()
        {
            if (app.Levels.IsAnyLeft && game.HeartRefillTimer.FullAt is { } time)
                manager.AssignNotification(LocalNotificationID.On5LifeRestored, time);
        }
    }
}
