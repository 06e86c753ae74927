/*
 * Holds the figures for reminders: the reward for allowing them, an importance for each channel
 * and the local notifications.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.App;

/// <param name="Reward">The reward for allowing reminders.</param>
/// <param name="ChannelImportance">0: never shown; 2: shown quietly; 3 and 4: shown.</param>
public sealed record NotificationsData(
    RewardList Reward,
    IReadOnlyDictionary<NotificationChannelId, int> ChannelImportance,
    IReadOnlyDictionary<LocalNotificationID, LocalNotificationData> LocalNotificationDatas) : IFigures
{
    public static string File => "notifications.json";

    /// <summary>
    /// Joins the reward's own faults with one message for each channel outside the four values, so
    /// an importance of 1 is reported.
    /// </summary>
    public IEnumerable<string> Faults() => Reward.Faults("reward").Concat(
        from channel in ChannelImportance
        where channel.Value is not (0 or 2 or 3 or 4)
        select $"the importance of {channel.Key} is {channel.Value}. Take 0, 2, 3 or 4.");
}
