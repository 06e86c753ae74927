using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>A goal and the amount that was collected.</summary>
public readonly record struct EventProgressData(EventGoalTarget SelectProgressType, int Amount);
