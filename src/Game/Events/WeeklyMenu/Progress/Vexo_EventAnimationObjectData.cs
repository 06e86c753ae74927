using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>The goals whose progress pops up, for one event or for none.</summary>
public sealed record Vexo_EventAnimationObjectData(params IReadOnlyList<EventGoalTarget> eventGoalTargets)
{
    /// <summary>The event's own picture for a goal, in place of the usual one.</summary>
    public string? Picture { get; init; }

    /// <summary>How many times the event counts a goal.</summary>
    public Func<EventGoalTarget, int>? FetchMultiplier { get; init; }
}
