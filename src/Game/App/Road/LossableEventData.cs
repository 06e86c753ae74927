using Dornapel.Game.Board;

namespace Dornapel.Game.App;

/// <summary>What an event has gathered in the running level, and loses unless that is won.</summary>
/// <param name="eventIcon">As in "drops/BlueColor".</param>
/// <param name="dropItemType">Events that count the same sweet are shown as one.</param>
public sealed record LossableEventData(string eventIcon, int amount, DropItemType dropItemType = DropItemType.None)
{
    /// <summary>How far the player has come, where the whole event is lost with the level. It stands before all else.</summary>
    public string? Standing { get; init; }
}
