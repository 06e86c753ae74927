namespace Dornapel.Game.App;

/// <param name="Text">The key of what it says, under the game's name.</param>
/// <param name="Icon">As in "rewards/Life".</param>
public sealed record LocalNotificationData(NotificationChannelId ChannelID, string Text, string Icon);
