using Dornapel.Game.Board;

namespace Dornapel.Game.App;

/// <summary>An event's progress in the current level, which is lost unless the player wins.</summary>
/// <param name="eventIcon">The name of the event's picture, for example "drops/BlueColor".</param>
/// <param name="dropItemType">The sweet that the event counts. Events with the same sweet share one entry.</param>
public sealed record LossableEventData(string eventIcon, int amount, DropItemType dropItemType = DropItemType.None)
{
    /// <summary>The text shown instead of <see cref="amount"/>, such as "2/3", if losing the level also loses earlier progress.</summary>
    public string? Standing { get; init; }
}
