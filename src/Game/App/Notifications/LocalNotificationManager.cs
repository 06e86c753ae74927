using Dornapel.Platform.Outside;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Reminders on the player's desktop. They wait inside the game, so they come while it runs, in front or minimised.</summary>
public sealed partial class LocalNotificationManager(GameApp app, NotificationsData data)
{
    private const int Quiet = 2;
    private const string notificationTitle = "Dornapel";

    private INotices Desktop => app.Game.Options.Outside.Notices;

    private readonly Dictionary<NotificationChannelId, int> channels = new(data.ChannelImportance);
    private readonly Dictionary<int, Life> registered = [];

    public bool IsUSerHaveNotificationOn() => app.Settings.Notifications;

    /// <summary>Takes the place of a waiting one of its kind.</summary>
    /// <param name="removeOld">One of its kind that the desktop still shows is withdrawn.</param>
    public void AssignNotification(LocalNotificationID id, DateTime fireTime, bool removeOld = true)
    {
        if (!IsUSerHaveNotificationOn()) return;
        if (removeOld) DeleteNotification((int)id);
        if (data.LocalNotificationDatas.GetValueOrDefault(id) is { } kind)
            RegisterNotification(
                (int)id, notificationTitle, app.Ui.Translate(kind.NotificationText), kind.LargeIcon, kind.ChannelID, fireTime);
    }

    /// <summary>Whether it still waits or is shown already.</summary>
    public void DeleteNotification(int id)
    {
        if (!registered.Remove(id, out var waiting)) return;
        waiting.End();
        Desktop.Withdraw(id);
    }

    private void RegisterNotification(int id, Words title, Words text, string icon, NotificationChannelId channel, DateTime fireTime)
    {
        registered.GetValueOrDefault(id)?.End();
        app.Game.Timers.CountDown(fireTime - app.Game.Calendar.Now, registered[id] = new(app.Life), () =>
        {
            if (IsUSerHaveNotificationOn() && channels.GetValueOrDefault(channel) is > 0 and var importance)
                Desktop.Show(new(id, title, text, app.Assets.PathOf($"art/{icon}.svg"), importance <= Quiet));
        });
    }
}
