using Dornapel.Game.Board;

namespace Dornapel.Game.Events.Framework;

/// <summary>How far an event is towards its next reward.</summary>
/// <param name="targetDisplayImage">The picture of what it collects.</param>
/// <param name="currentProgress">What is stored.</param>
public sealed record EventStateData(string targetDisplayImage, int currentProgress, int target)
{
    /// <summary>The key of the name of what it collects.</summary>
    public string eventRewardDisplayName { get; init; } = "";

    /// <summary>What the level under way would add.</summary>
    public int addedProgress { get; init; }

    /// <summary>For the leaving player: events that count the same sweet are shown as one.</summary>
    public DropItemType dropItemType { get; init; } = DropItemType.None;

    public int TotalProgess => currentProgress + addedProgress;

    public bool CanCollectReward => TotalProgess >= target;

    /// <summary>From 0 to 1.</summary>
    public float Share => target > 0 ? Math.Clamp((float)TotalProgess / target, 0, 1) : 0;
}
