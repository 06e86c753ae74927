using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>Goals whose progress is animated in the same way.</summary>
public sealed record Vexo_EventAnimationObjectData(params IReadOnlyList<EventGoalTarget> eventGoalTargets)
{
    /// <summary>The event's own picture for a goal, instead of the usual one.</summary>
    public string? Picture { get; init; }

    /// <summary>Returns the factor by which the event multiplies the amount of a goal.</summary>
    public Func<EventGoalTarget, int>? FetchMultiplier { get; init; }
}
