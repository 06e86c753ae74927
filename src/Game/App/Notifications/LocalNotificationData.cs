namespace Dornapel.Game.App;

/// <param name="NotificationText">The key of the text. The title is always the game's name.</param>
/// <param name="LargeIcon">The name of a picture, for example "rewards/Life".</param>
public sealed record LocalNotificationData(NotificationChannelId ChannelID, string NotificationText, string LargeIcon);
