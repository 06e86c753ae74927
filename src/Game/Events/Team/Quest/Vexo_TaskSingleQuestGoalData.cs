/*
 * Pairs a quest's target with the amount needed to meet it.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Team;

public sealed record Vexo_TaskSingleQuestGoalData(EventGoalTarget TaskTarget, int RequiredAmount);
