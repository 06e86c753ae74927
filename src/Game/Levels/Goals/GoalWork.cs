using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Levels;

/// <summary>Estimates how much is left to do for a goal: the number of hits or, for guests, of squares to the exit.</summary>
public sealed class GoalWork(Level level)
{
    /// <summary>The assumed number of squares to the exit for a guest that isn't on the board yet.</summary>
    private const int WorkOfMissingGuest = 25;

    /// <summary>The number of steps after which a way down is given up, because portals can lead in a circle.</summary>
    private const int MaxSteps = 51;

    /// <summary>The assumed number of hits for all cartoons that are left, whatever their number.</summary>
    private const int WorkOfCartoon = 500;

    private static readonly MyBoardItemSquarePosition[] StepsDown =
        [MyBoardItemSquarePosition.Down, MyBoardItemSquarePosition.BottomLeft, MyBoardItemSquarePosition.BottomRight];

    /// <summary>Returns 0 if no hit would help the goal now.</summary>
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
        _ => GetLayerScore(goal),
    };

    /// <summary>Whether everything that a goal still needs lies open on the board, and can be hit.</summary>
    public bool IsInReach(Match3TargetItemBaseModel goal) => CountInReach(goal.Type) >= goal.Left;

    private long CountInReach(Match3TargetItemEnum type) => type switch
    {
        Match3TargetItemEnum.PinkFruit => level.Board.GetAllSquares.Count(square => square.Drop?.Type == DropItemType.PinkFruit),
        Match3TargetItemEnum.ChocoKulfi => level.HiddenPieces?.ChocoKulfis.Count(piece => IsClear(piece.TemplatePositions)) ?? 0,
        // The ladybugs that a jar releases still have to be caught.
        Match3TargetItemEnum.JarRedBug => 0,
        _ => level.Board.GetAllSquares.Sum(square => CountOn(square, type))
            + level.Blocks.All.Where(block => block.Kind.Goal == type).Sum(block => block.Kind.GivesEachHit ? block.Durability : 1),
    };

    private long CountOn(MyBoardItemSquareModel square, Match3TargetItemEnum type)
    {
        if (square is { HasObstacleItem: false, Drop.Kind: var drop } && drop.Goal == type)
        {
            var isInReach = !drop.LeavesAtExit || IsWayOutClear(square.Pos);
            return isInReach ? 1 : 0;
        }
        var obstacle = square.PriorObstacle ?? level.HiddenPieces?.GetIceObstacle(square.Pos);
        return obstacle?.Kind.FamilyGoal == type ? obstacle.Kind.GoalSupply : 0;
    }

    private bool IsClear(IEnumerable<MyBoardItemSquarePosition> squares) => squares.All(pos => !level.Board[pos].HasObstacleItem);

    private bool IsWayOutClear(MyBoardItemSquarePosition guest)
    {
        var squares = WayDown(guest).Prepend(guest).ToList();
        return level.Board[squares[^1]].IsExitZone && IsClear(squares);
    }

    // Some items have yet to fall in, and one layer may hold several. So there can be fewer layers than items left.
    private int GetLayerScore(Match3TargetItemBaseModel goal)
    {
        var layers = GetBaseObstacleDurabilityScore(level.Board.GetAllSquares, goal.Type) + GetBlockDurabilityScore(goal.Type);
        return layers > 0 ? Math.Max(goal.Left, layers) : 0;
    }

    private int GetBlockDurabilityScore(Match3TargetItemEnum type) =>
        level.Blocks.All.Where(block => block.Kind.Goal == type).Sum(block => block.Durability);

    // A pink fruit is freed when the pink jelly above it loses its last layer.
    private int GetPinkFruitDurabilityScore() => GetBaseObstacleDurabilityScore(
        level.Board.GetAllSquares.Where(square => square.Drop?.Type == DropItemType.PinkFruit), Match3TargetItemEnum.PinkJelly);

    private int GetBaseObstacleDurabilityScore(IEnumerable<MyBoardItemSquareModel> squares, Match3TargetItemEnum goal)
    {
        var kinds = squares
            .SelectMany(square => (square.Container?.ObstaclesItemModel ?? []).Append(level.HiddenPieces?.GetIceObstacle(square.Pos)))
            .Select(obstacle => obstacle?.Kind).OfType<ObstacleKind>();
        return kinds.Where(CanBeWornDown).Sum(kind => kind.Durability);

        bool CanBeWornDown(ObstacleKind kind) =>
            kind.FamilyGoal == goal && kind.Durability < ObstacleKind.Endless && kind.Accepts != HitSources.None;
    }

    private int GetChocoKulfiDurabilityScore() => level.HiddenPieces is { } pieces
        ? pieces.ChocoKulfis.SelectMany(piece => piece.TemplatePositions).Sum(pos => pieces.GetIceObstacle(pos)?.Kind.Durability ?? 0)
        : 0;

    private int GetGuestDurabilityScore(Match3TargetItemBaseModel goal)
    {
        var guests = level.Board.GetAllSquares.Where(square => square.Drop?.Kind.Goal == goal.Type).ToList();
        var missing = Math.Max(0, goal.Left - guests.Count);
        return WorkOfMissingGuest * missing + guests.Sum(guest => WayDown(guest.Pos).Count());
    }

    /// <summary>The squares that a guest passes on its way down to the first exit.</summary>
    private IEnumerable<MyBoardItemSquarePosition> WayDown(MyBoardItemSquarePosition pos)
    {
        for (var steps = 0; steps < MaxSteps && !level.Board[pos].IsExitZone; steps++)
        {
            if (level.Portals.IsMatch3PortalInPoint(pos)) pos = level.Portals.GetPortalOutPointOf(pos);
            else if (FindSquareBelow(pos) is { } below) pos = below;
            else yield break;
            yield return pos;
        }
    }

    private MyBoardItemSquarePosition? FindSquareBelow(MyBoardItemSquarePosition pos)
    {
        foreach (var step in StepsDown)
            if (level.Board[pos + step].IsBase) return pos + step;
        return null;
    }
}
