using Dornapel.Platform.Outside;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Shows reminders on the player's desktop while the game is running, minimised or not.</summary>
public sealed partial class LocalNotificationManager(GameApp app, NotificationsData data)
{
    /// <summary>The highest importance at which the desktop may add a reminder to its list without showing it.</summary>
    private const int MaxQuietImportance = 2;
    private const string notificationTitle = "Dornapel";

    private INotices Desktop => app.Game.Options.Outside.Notices;

    private readonly Dictionary<NotificationChannelId, int> channels = new(data.ChannelImportance);
    private readonly Dictionary<int, Life> registered = [];

    public bool IsUSerHaveNotificationOn() => app.Settings.Notifications;

    /// <summary>Schedules a reminder, and replaces a waiting one of the same kind.</summary>
    /// <param name="removeOld">Whether to withdraw one of the same kind that the desktop still shows.</param>
    public void AssignNotification(LocalNotificationID id, DateTime fireTime, bool removeOld = true)
    {
        if (!IsUSerHaveNotificationOn()) return;
        if (removeOld) DeleteNotification((int)id);
        if (data.LocalNotificationDatas.GetValueOrDefault(id) is { } kind)
            RegisterNotification(
                (int)id, notificationTitle, app.Ui.Translate(kind.NotificationText), kind.LargeIcon, kind.ChannelID, fireTime);
    }

    /// <summary>Deletes a reminder, whether it is still waiting or already shown.</summary>
    public void DeleteNotification(int id)
    {
        if (!registered.Remove(id, out var waiting)) return;
        waiting.End();
        Desktop.Withdraw(id);
    }

    private void RegisterNotification(int id, Words title, Words text, string icon, NotificationChannelId channel, DateTime fireTime)
    {
        registered.GetValueOrDefault(id)?.End();
        var waiting = new Life(app.Life);
        registered[id] = waiting;
        app.Game.Timers.CountDown(fireTime - app.Game.Calendar.Now, waiting, () =>
        {
            var importance = channels.GetValueOrDefault(channel);
            if (importance > 0 && IsUSerHaveNotificationOn())
                Desktop.Show(new(id, title, text, app.Assets.PathOf($"art/{icon}.svg"), importance <= MaxQuietImportance));
        });
    }
}
