using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>So much of a goal was collected.</summary>
public readonly record struct EventProgressData(EventGoalTarget SelectProgressType, int Amount);
