namespace Dornapel.Game.App;

public enum NotificationChannelId
{
    Default,
    Reminders,
    NotActive,
    Offers,
}
