namespace Dornapel.Game.App;

public enum NotificationChannelId
{
    Default,
    Reminders,
    /// <summary>No reminder uses this channel.</summary>
    NotActive,
    Offers,
}
