using Dornapel.Game.Board;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Team;

/// <summary>Which goal of a quest a sweet or a booster counts for.</summary>
public static class TeamQuest
{
    public static EventGoalTarget? GoalOf(DropItemType drop) => drop switch
    {
        DropItemType.BlueColor => EventGoalTarget.BlueCandy,
        DropItemType.GreenColor => EventGoalTarget.GreenCandy,
        DropItemType.YellowColor => EventGoalTarget.YellowCandy,
        DropItemType.PurpleColor => EventGoalTarget.PurpleCandy,
        DropItemType.RedColor => EventGoalTarget.RedCandy,
        DropItemType.Bomb => EventGoalTarget.TNT,
        DropItemType.RocketHorizontal or DropItemType.RocketVertical => EventGoalTarget.TwinKnife,
        DropItemType.MultiColorBooster => EventGoalTarget.MagicBowl,
        DropItemType.Propeller => EventGoalTarget.FlyingWhisk,
        _ => null,
    };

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

    public static bool CanBeMet(EventGoalTarget goal) => goal is EventGoalTarget.TaskComplete or EventGoalTarget.sendHelp
        || Enum.GetValues<DropItemType>().Any(drop => GoalOf(drop) == goal)
        || Enum.GetValues<Match3BoosterType>().Any(booster => GoalOf(booster) == goal);
}
