using Dornapel.Game.Board;

namespace Dornapel.Game.Events.Framework;

/// <summary>An event's progress towards its next reward.</summary>
/// <param name="targetDisplayImage">The picture of what the event collects.</param>
/// <param name="currentProgress">The stored progress, without that of the current level.</param>
public sealed record EventStateData(string targetDisplayImage, int currentProgress, int target)
{
    /// <summary>The text key of what the event collects.</summary>
    public string eventRewardDisplayName { get; init; } = "";

    /// <summary>The progress that the current level would add.</summary>
    public int addedProgress { get; init; }

    /// <summary>
    /// The sweet that the event counts. Events that count the same sweet share one entry in the warning to a player who leaves a level.
    /// </summary>
    public DropItemType dropItemType { get; init; } = DropItemType.None;

    public int TotalProgess => currentProgress + addedProgress;

    public bool CanCollectReward => TotalProgess >= target;

    /// <summary>The share of the target that is reached, from 0 to 1.</summary>
    public float Share => target > 0 ? Math.Clamp((float)TotalProgess / target, 0, 1) : 0;
}
