namespace Dornapel.Game.Foundation;

/// <summary>What an event tells the inbox about itself. It keeps one of these for life, changes it and tells it again.</summary>
public sealed class EventInfo
{
    /// <summary>In English: whoever shows it translates it. The inbox keeps one record for each name.</summary>
    public required string eventName { get; init; }

    public EventStatus status { get; set; }

    /// <summary>The name of its picture.</summary>
    public string eventIconSprite { get; set; } = "";

    public string eventInviteMessage { get; set; } = "";

    public string eventCollectMessage { get; set; } = "";

    /// <summary>What the card's button does: it opens the event, or collects.</summary>
    public Action? eventAction { get; set; }

    /// <summary>Empty when the card only leads to the event.</summary>
    public IReadOnlyList<RewardDataType> rewardDataIfCanCollect { get; set; } = [];
}
