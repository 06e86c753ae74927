using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Team;

/// <summary>Finds the quest goal that a sweet or a booster counts for.</summary>
public static class TeamQuest
{
    /// <summary>The special sweets with their goals. None stands for an ordinary sweet, which a special one may be swapped with.</summary>
    private static readonly IReadOnlyList<(DropItemType Drop, EventGoalTarget? Goal)> Specials =
    [
        (DropItemType.None, null), (DropItemType.RocketHorizontal, EventGoalTarget.TwinKnife), (DropItemType.Bomb, EventGoalTarget.TNT),
        (DropItemType.Propeller, EventGoalTarget.FlyingWhisk), (DropItemType.MultiColorBooster, EventGoalTarget.MagicBowl),
    ];

    public static EventGoalTarget? GoalOf(DropItemType drop) => drop switch
    {
        DropItemType.BlueColor => EventGoalTarget.BlueCandy,
        DropItemType.GreenColor => EventGoalTarget.GreenCandy,
        DropItemType.YellowColor => EventGoalTarget.YellowCandy,
        DropItemType.PurpleColor => EventGoalTarget.PurpleCandy,
        DropItemType.RedColor => EventGoalTarget.RedCandy,
        _ => null,
    };

    /// <summary>Returns the goals for which a special sweet counts when it goes off. In a combination of two, both count.</summary>
    public static IEnumerable<EventGoalTarget> GoalsOf(SwapType swap)
    {
        var pairs = from one in Specials from other in Specials select (One: one, Other: other);
        var swapped = pairs.First(pair => PowerUpUse.SwapTypeOf(pair.One.Drop, pair.Other.Drop) == swap);
        return new[] { swapped.One.Goal, swapped.Other.Goal }.OfType<EventGoalTarget>();
    }

    public static EventGoalTarget? GoalOf(Match3BoosterType booster) => booster switch
    {
        Match3BoosterType.TapBreaker => EventGoalTarget.TapBreaker,
        Match3BoosterType.GasBurst => EventGoalTarget.GasBurstUsed,
        Match3BoosterType.CrossCutter => EventGoalTarget.CrossCutter,
        Match3BoosterType.PowerGlove => EventGoalTarget.PowerGlove,
        Match3BoosterType.FlyingWhisk => EventGoalTarget.FlyingWhiskBoosterUsed,
        Match3BoosterType.MagicBowl => EventGoalTarget.MagicBowlBoosterUsed,
        Match3BoosterType.TNTAndKnife => EventGoalTarget.TNTAndKnife,
        _ => null,
    };

    public static bool CanBeMet(EventGoalTarget goal) =>
        goal is EventGoalTarget.TaskComplete or EventGoalTarget.sendHelp || IsMetInLevels(goal);

    public static bool IsMetInLevels(EventGoalTarget goal) => Specials.Any(special => special.Goal == goal)
        || Enum.GetValues<DropItemType>().Any(drop => GoalOf(drop) == goal)
        || Enum.GetValues<Match3BoosterType>().Any(booster => GoalOf(booster) == goal);
}
