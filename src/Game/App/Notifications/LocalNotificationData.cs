namespace Dornapel.Game.App;

/// <param name="NotificationText">The key of what it says, under the game's name.</param>
/// <param name="LargeIcon">As in "rewards/Life".</param>
public sealed record LocalNotificationData(NotificationChannelId ChannelID, string NotificationText, string LargeIcon);
