using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;
using Goal = Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.PowerUps;

/// <summary>Finds the target where a flyer helps the goals most. Leaves out squares that enough flyers are already heading for.</summary>
public sealed class PropellerTargets(Level level)
{
    /// <summary>The factor for the score of everything that an open goal needs.</summary>
    private const int TargetMultiplier = 300;

    /// <summary>The factor for the score of everything that a collector on the board needs.</summary>
    private const int CandyCollectorTargetMultiplier = 10000;

    /// <summary>The score of a square that is of use only because it holds up cups.</summary>
    private const int SupportScore = 5000;
    private const int LadybugScore = 400;

    /// <summary>The score of an orange sweet while ladybugs are a goal. They settle on such sweets.</summary>
    private const int LadybugSeatScore = 52;

    /// <summary>The scores of squares where a hit serves an open goal: new carpet, a piece in the ice, cups that can fall.</summary>
    private const int CarpetScore = 350 * TargetMultiplier;
    private const int HiddenPieceScore = 450 * TargetMultiplier;
    private const int FallingCupsScore = 950 * TargetMultiplier;

    /// <summary>The lock on the squares around a starting propeller. The square that it starts from may still be its target.</summary>
    internal const string LaunchLock = "ConsumePropellerExplosion";

    private static readonly Goal[] CupGoals = [Goal.BlueCup, Goal.Penguin, Goal.LeafAndTeddy];

    private readonly MyBoardManager board = level.Board;
    private readonly Dictionary<MyBoardItemSquarePosition, Holds> selectedPropellerTargetHits = [];

    /// <summary>
    /// For each square, the number of times that <see cref="Reuse"/> may still end a reservation. Each search for a target adds one at
    /// every eligible square whose obstacle gives something with every hit.
    /// </summary>
    private readonly Dictionary<MyBoardItemSquarePosition, int> reuseHitSquare = [];

    /// <summary>The number of flyers on their way to a square.</summary>
    public int CountAt(MyBoardItemSquarePosition pos) =>
        selectedPropellerTargetHits.TryGetValue(pos, out var holds) ? holds.Count : 0;

    public Hold Reserve(MyBoardItemSquarePosition pos)
    {
        if (!selectedPropellerTargetHits.TryGetValue(pos, out var holds))
        {
            holds = new(level.Clock);
            selectedPropellerTargetHits.Add(pos, holds);
        }
        return holds.Take("Flyer");
    }

    /// <summary>
    /// Called when a propeller has landed. If the obstacle there gives something with every hit, this ends the reservation of a flyer
    /// that is still on its way.
    /// </summary>
    public void Reuse(MyBoardItemSquarePosition pos)
    {
        if (reuseHitSquare.GetValueOrDefault(pos) == 0 || CountAt(pos) == 0) return;
        reuseHitSquare[pos]--;
        selectedPropellerTargetHits[pos].Current[0].Release();
    }

    /// <summary>Picks one of the best targets for a flyer, or the square that it starts from if there is none.</summary>
    public MyBoardItemSquarePosition GetTargetForPropeller(MyBoardItemSquarePosition start)
    {
        var isOnCarpet = level.BackCarpet?.HasBackCarpet(start) == true;
        var best = 0;
        var candidates = new List<MyBoardItemSquarePosition>();
        foreach (var square in board)
        {
            var isEligible = IsEligible(square, start);
            if (!isEligible && !HoldsUpCups(square)) continue;
            if (isEligible && GetIsSpecialObstacle(square)) reuseHitSquare[square.Pos] = reuseHitSquare.GetValueOrDefault(square.Pos) + 1;
            var score = isEligible ? GetTargetScoreForSquare(square, isOnCarpet) : SupportScore;
            if (score < best) continue;
            if (score > best) candidates.Clear();
            best = score;
            candidates.Add(square.Pos);
        }
        return candidates.Count == 0 ? start : level.Dice.Pick(candidates);
    }

    /// <summary>Rates how much a hit on a square would help the goals.</summary>
    /// <param name="hasBackCarpet">Whether the flyer brings carpet along.</param>
    public int GetTargetScoreForSquare(MyBoardItemSquareModel square, bool hasBackCarpet)
    {
        if (square.HasRedBugOnCandy) return LadybugScore;
        var total = ScoreObstacles(square) + ScoreDrop(square);
        var isPlainSweet = square is { HasObstacleItem: false, Drop.Kind: { IsPowerBoost: false, LeavesAtExit: false } };
        if (isPlainSweet && IsNeededByCollector(square.Drop!.Kind.Goal)) total *= CandyCollectorTargetMultiplier;
        total += ScoreColumn(square) + ScoreIce(square);
        if (level.Blocks.GetSquareGroupBlock(square.Pos) is { } block)
        {
            var weight = block.Goals.Where(goal => block.Kind.FeedsCollectors || IsOpen(goal)).Select(WeightOf).DefaultIfEmpty().Max();
            total = block.Kind.PropellerScore(new(total, square.Pos - block.MainPosition, block.GetCommitedDurability, weight));
        }
        if (hasBackCarpet && level.Goals.IsTarget(Goal.BackCarpet) && MayGetCarpet(square)) total += CarpetScore;
        return total;
    }

    private bool IsEligible(MyBoardItemSquareModel square, MyBoardItemSquarePosition start)
    {
        if (!square.IsBase) return false;
        var isStart = square.Pos == start;
        var isLaunchSquare = isStart && IsPropellerConsumeSquare(start);
        if (square.IsLocked && !isLaunchSquare) return false;

        var hits = GetHitableCount(square);
        var flyers = CountAt(square.Pos);
        var needsMoreFlyers = flyers == 0 || flyers < hits;
        return needsMoreFlyers && (!isStart || hits > 0);
    }

    private bool IsPropellerConsumeSquare(MyBoardItemSquarePosition pos) => level.Board.GetFirstLockKey(pos) == LaunchLock;

    /// <summary>Whether an obstacle here gives, with every hit, something that a goal or a collector needs.</summary>
    private bool GetIsSpecialObstacle(MyBoardItemSquareModel square) => (square.Container?.ObstaclesItemModel ?? []).Any(obstacle =>
        obstacle.Kind.FamilyGoal is (Goal.SunFlower or Goal.DiamondRing or Goal.LetterBox) && WeightOf(obstacle.Kind.FamilyGoal) > 0);

    private long GetHitableCount(MyBoardItemSquareModel square) =>
        (long)(level.Blocks.GetSquareGroupBlock(square.Pos)?.Durability ?? 0) + (square.PriorObstacle?.Kind.Durability ?? 0)
        + (IceAt(square)?.Durability ?? 0);

    private int ScoreObstacles(MyBoardItemSquareModel square)
    {
        var total = 0;
        foreach (var obstacle in square.Container?.ObstaclesItemModel ?? [])
        {
            var kind = obstacle.Kind;
            var weight = WeightOf(kind.FamilyGoal);
            if (weight == 0 && kind.ScoresOnlyForGoal) continue;
            var weightWithoutGoal = kind.IsPrize ? TargetMultiplier : 1;
            total += kind.PropellerScore * (weight > 0 ? weight : weightWithoutGoal);
        }
        return total;
    }

    private int ScoreDrop(MyBoardItemSquareModel square)
    {
        if (square.Drop?.Kind is not { } kind) return 0;
        var isOpen = IsOpen(kind.Goal);
        if (kind.IsPowerBoost) return isOpen ? kind.PropellerScore * TargetMultiplier : 0;
        if (kind.LeavesAtExit) return square.HasObstacleItem ? 3 * kind.PropellerScore * TargetMultiplier : 0;
        // In spite of its name, IsTargetItemComplete is true while the goal is open.
        var isGoalMet = level.Goals.IsTarget(kind.Goal) && !level.Goals.IsTargetItemComplete(kind.Goal);
        // Balloons and boomerangs whose goal is met are worth nothing.
        if (kind.FliesOff && isGoalMet) return 0;
        var isLadybugSeat = kind.Type == DropItemType.OrangeColor && level.Goals.IsTarget(Goal.JarRedBug);
        var value = isLadybugSeat ? LadybugSeatScore : kind.PropellerScore;
        return isOpen ? value * TargetMultiplier : value;
    }

    /// <summary>Rates a hit that lets cups further up the column fall towards their exit. Each open goal adds to the score.</summary>
    private int ScoreColumn(MyBoardItemSquareModel square)
    {
        var total = 0;
        foreach (var goal in CupGoals)
        {
            var isInTheWay = square.HasObstacleItem || (square.Drop is { } drop && drop.Kind.Goal != goal);
            if (!IsOpen(goal) || !isInTheWay) continue;
            var cups = SearchCookie(square.Pos);
            if (cups > 0) total += cups + FallingCupsScore;
        }
        return total;
    }

    private int ScoreIce(MyBoardItemSquareModel square)
    {
        if (IceAt(square) is not { } ice) return 0;
        var value = ice.PropellerScore / (square.Drop is { Kind.IsPowerBoost: true } ? 2 : 1);
        if (level.Goals.IsTarget(ice.FamilyGoal)) value *= TargetMultiplier;
        return value + (level.HiddenPieces!.ContainsChocoKulfi(square.Pos) ? HiddenPieceScore : 0);
    }

    private ObstacleKind? IceAt(MyBoardItemSquareModel square) => level.HiddenPieces?.GetIceObstacle(square.Pos)?.Kind;

    private bool MayGetCarpet(MyBoardItemSquareModel square)
    {
        if (level.BackCarpet!.HasBackCarpet(square.Pos)) return false;
        // An obstacle that keeps carpet out is worth a hit only if it is a goal itself.
        if (square.Container is { AllowBackCarpetSpread: false, PriorObstacle: { } obstacle })
            return level.Goals.IsTarget(obstacle.Kind.FamilyGoal);
        return true;
    }

    private bool HoldsUpCups(MyBoardItemSquareModel square) =>
        square.Drop is { Kind.LeavesAtExit: false } && CupGoals.Any(IsOpen) && SearchCookie(square.Pos) > 0;

    /// <summary>Counts the cups, penguins and teddies in the column that feeds a square.</summary>
    private int SearchCookie(MyBoardItemSquarePosition pos)
    {
        var count = 0;
        for (var steps = 0; steps < board.GetAllSquares.Count && board.ValidatePosition(pos) && board[pos].IsBase; steps++)
        {
            if (board[pos].Drop is { Kind.LeavesAtExit: true }) count++;
            if (board[pos].IsSpawnZone) break;
            pos = level.Portals.IsMatch3PortalOutPoint(pos) ? level.Portals.GetMatch3PortalInPointOf(pos) : pos + Up;
        }
        return count;
    }

    /// <summary>The factor for the score of everything that counts for a goal, or 0 if nothing needs it.</summary>
    private int WeightOf(Goal goal)
    {
        if (IsOpen(goal)) return TargetMultiplier;
        return IsNeededByCollector(goal) ? CandyCollectorTargetMultiplier : 0;
    }

    private bool IsOpen(Goal goal) => level.Goals.IsTarget(goal) && level.Goals.CanAdd(goal);

    private bool IsNeededByCollector(Goal goal) => level.Goals.CanAddToCandyCollector(goal);
}
