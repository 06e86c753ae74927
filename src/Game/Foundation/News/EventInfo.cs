namespace Dornapel.Game.Foundation;

/// <summary>
/// The state of an event, for the inbox. Each event keeps one such object, and passes it to
/// <see cref="Vexo_GameDelegates.onEventUpdate"/> after a change.
/// </summary>
public sealed class EventInfo
{
    /// <summary>The name in English, which screens translate. The inbox keeps one record for each name.</summary>
    public required string eventName { get; init; }

    public EventStatus status { get; set; }

    /// <summary>The name of the event's picture.</summary>
    public string eventIconSprite { get; set; } = "";

    public string eventInviteMessage { get; set; } = "";

    public string eventCollectMessage { get; set; } = "";

    /// <summary>The action of the button on the inbox card: it opens the event, or collects the rewards.</summary>
    public Action? eventAction { get; set; }

    /// <summary>Empty if the card only leads to the event.</summary>
    public IReadOnlyList<RewardDataType> rewardDataIfCanCollect { get; set; } = [];
}
