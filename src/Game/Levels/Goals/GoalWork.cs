using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Levels;

/// <summary>How much is left to do for a goal, in hits and steps.</summary>
public sealed class GoalWork(Level level)
{
    /// <summary>An item that has yet to come onto the board is about as much work as so many steps.</summary>
    private const int WorkOfMissingGuest = 25;
    private const int MostSteps = 51;
    private const int WorkOfCartoon = 500;

    /// <summary>0 where no hit would help it now.</summary>
    public int GetDurabilityScore(Match3TargetItemBaseModel goal) => goal.Type switch
    {
        var type when type.CheckIsColorType() => goal.Left,
        Match3TargetItemEnum.JamCups or Match3TargetItemEnum.SunFlower or Match3TargetItemEnum.MilkBottle => goal.Left,
        Match3TargetItemEnum.BlueCup or Match3TargetItemEnum.Penguin or Match3TargetItemEnum.LeafAndTeddy => GetGuestDurabilityScore(goal),
        Match3TargetItemEnum.ChocoKulfi => GetChocoKulfiDurabilityScore(),
        Match3TargetItemEnum.PinkFruit => GetPinkFruitDurabilityScore(),
        Match3TargetItemEnum.BlueCartoon => WorkOfCartoon,
        // Carpet is spread, not hit.
        Match3TargetItemEnum.BackCarpet => 0,
        // What has yet to fall in, or gives more than one, is not to be seen in its layers. Special sweets have none to hit.
        var type => GetLayers(type) is > 0 and var layers ? Math.Max(goal.Left, layers) : 0,
    };

    private int GetLayers(Match3TargetItemEnum type) =>
        GetBaseObstacleDurabilityScore(level.Board.GetAllSquares, type) + GetBlockDurabilityScore(type);

    private int GetBlockDurabilityScore(Match3TargetItemEnum type) =>
        level.Blocks.All.Where(block => block.Kind.Goal == type).Sum(block => block.Durability);

    private int GetPinkFruitDurabilityScore() => GetBaseObstacleDurabilityScore(
        level.Board.GetAllSquares.Where(square => square.Drop?.Type == DropItemType.PinkFruit), Match3TargetItemEnum.PinkJelly);

    private int GetBaseObstacleDurabilityScore(IEnumerable<MyBoardItemSquareModel> squares, Match3TargetItemEnum goal) =>
        squares.SelectMany(square => (square.Container?.ObstaclesItemModel ?? []).Append(level.HiddenPieces?.GetIceObstacle(square.Pos)))
            .Select(obstacle => obstacle?.Kind)
            .Sum(kind => kind is { Durability: < ObstacleKind.Endless, Accepts: not HitSources.None } && kind.FamilyGoal == goal
                ? kind.Durability
                : 0);

    private int GetChocoKulfiDurabilityScore() => level.HiddenPieces is { } pieces
        ? pieces.ChocoKulfis.SelectMany(piece => piece.TemplatePositions).Sum(pos => pieces.GetIceObstacle(pos)?.Kind.Durability ?? 0)
        : 0;

    private int GetGuestDurabilityScore(Match3TargetItemBaseModel goal)
    {
        var guests = level.Board.GetAllSquares.Where(square => square.Drop?.Kind.Goal == goal.Type).ToList();
        var missing = Math.Max(0, goal.Left - guests.Count);
        return WorkOfMissingGuest * missing + guests.Sum(guest => StepsToExit(guest.Pos));
    }

    private int StepsToExit(MyBoardItemSquarePosition pos)
    {
        for (var steps = 0; steps < MostSteps; steps++)
        {
            if (level.Board[pos].IsExitZone) return steps;
            if (level.Portals.IsMatch3PortalInPoint(pos)) pos = level.Portals.GetPortalOutPointOf(pos);
            else if (Below(pos) is { } below) pos = below;
            else return steps;
        }
        return MostSteps;
    }

    private MyBoardItemSquarePosition? Below(MyBoardItemSquarePosition pos)
    {
        foreach (var step in (MyBoardItemSquarePosition[])
            [MyBoardItemSquarePosition.Down, MyBoardItemSquarePosition.BottomLeft, MyBoardItemSquarePosition.BottomRight])
            if (level.Board[pos + step].IsBase) return pos + step;
        return null;
    }
}
