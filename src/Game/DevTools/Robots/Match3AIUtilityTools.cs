using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using static Dornapel.Game.Board.DropItemType;

namespace Dornapel.Game.DevTools.Robots;

/// <summary>Rates and makes moves for all robots.</summary>
public sealed class Match3AIUtilityTools(MyCandyLevelMaster play, Dice dice)
{
    private const double PropellerMultiplier = 1.25;
    private const double MergeMultiplier = 1.25;

    /// <summary>The distance at which a square stops adding to the value of another.</summary>
    private const double MaxDistance = 100;

    /// <summary>If fewer moves than this are left, robots no longer save their special sweets.</summary>
    private const int LastMoves = 6;

    /// <summary>The number of other moves to try if the board refuses the best one.</summary>
    private const int Retries = 20;

    private readonly Level level = play.Level;
    private readonly MyBoardManager board = play.Level.Board;

    /// <summary>The value of each square for the goals.</summary>
    private readonly double[] featureSquarePositionMap = new double[play.Level.Board.Width * play.Level.Board.Height];

    public bool IsLastMovesAI => play.Moves.GetRemainingMoves < LastMoves;

    /// <summary>Updates the value of all squares. A square is worth more if it or its neighbourhood serves the goals.</summary>
    public void CalculateSquarePositionFeatures()
    {
        Array.Clear(featureSquarePositionMap);
        foreach (var source in board) CalculateSquarePositionFeature(source);
    }

    public double GetValue(MyBoardItemSquarePosition pos) => board.ValidatePosition(pos) ? featureSquarePositionMap[IndexOf(pos)] : 0;

    /// <summary>The strength of a special sweet.</summary>
    public static int GetTypeScore(DropItemType type) => type switch
    {
        MultiColorBooster => 4,
        Bomb => 3,
        RocketHorizontal or RocketVertical => 2,
        Propeller => 1,
        _ => 0,
    };

    public CandySwapInfo SwapHintToMoveTuple(FittedHintTemplate hint) => new()
    {
        SwapHint = hint,
        Score = GetSwapEffectedSquares(hint).Sum(GetValue) * (hint.ItemTemplate.PowerBoost == None ? 1 : MergeMultiplier),
    };

    public CandySwapInfo ComboHintToMoveTupleItem(ComboHint hint) => new()
    {
        ComboHint = hint,
        Score = GetComboEffectedSquares(hint.Primary, hint.Secondary).Sum(GetValue)
            * MultiplierOf(TypeAt(hint.Primary)) * MultiplierOf(TypeAt(hint.Secondary)),
    };

    /// <summary>Returns the ways to set off a special sweet: a tap in its place, or a swap with a neighbour.</summary>
    public IEnumerable<CandySwapInfo> PowerUpHintToMoveTupleItem(MyBoardItemSquarePosition pos)
    {
        var type = TypeAt(pos);
        yield return Option(MyBoardItemSquarePosition.Self);
        if (type == MultiColorBooster) yield break;
        foreach (var side in MyBoardItemSquarePosition.FourNeighbours)
            if (board[pos + side] is { IsEmpty: false, IsSwapableItem: true, Container.AllowsMatch: true }
                && !board.IsRopeBetween(pos, pos + side))
                yield return Option(side);

        CandySwapInfo Option(MyBoardItemSquarePosition step) => new()
        {
            PowerUpHint = pos,
            PowerUpSwapDiff = step,
            Score = GetPowerUpEffectedSquares(type, pos + step).Sum(GetValue) * MultiplierOf(type),
        };
    }

    /// <summary>Makes one of the best moves, or any other if the board refuses it. Returns false if it refuses them all.</summary>
    public bool PerformBestMove(List<CandySwapInfo> moves)
    {
        if (moves.Count == 0) return false;
        var best = moves.Max(move => (move.Score, move.SubScore));
        var bestMoves = moves.FindAll(move => (move.Score, move.SubScore) == best);
        var hasMoved = PerformMove(dice.Pick(bestMoves));
        for (var i = 0; i < Retries && !hasMoved; i++) hasMoved = PerformMove(dice.Pick(moves));
        return hasMoved;
    }

    public bool PerformMove(CandySwapInfo move) => move switch
    {
        { ComboHint: { } combo } => level.Controls.OnSwap(combo.Primary, combo.Secondary - combo.Primary),
        { PowerUpHint: { } pos, PowerUpSwapDiff: var step } when step == MyBoardItemSquarePosition.Self =>
            level.Controls.OnDoubleClick(pos),
        { PowerUpHint: { } pos, PowerUpSwapDiff: var step } => level.Controls.OnSwap(pos, step),
        { SwapHint: { } swap } => level.Controls.OnSwap(swap.PrimaryPos, swap.MainPos - swap.PrimaryPos),
        _ => false,
    };

    /// <summary>
    /// If few moves are left, sets off the special sweet closest to what the goals still need. Returns false if it did nothing.
    /// </summary>
    /// <param name="ignoreMovesLeft">Whether to act even if many moves are left.</param>
    public bool IsPerformLastMovesAutoPlayAction(List<MyBoardItemSquarePosition> specials, bool ignoreMovesLeft)
    {
        if (specials.Count == 0 || (!ignoreMovesLeft && !IsLastMovesAI)) return false;
        var wanted = board.Where(IsWanted).Select(square => square.Pos).ToList();
        if (wanted.Count == 0) return false;
        var closest = specials.MinBy(special => wanted.Min(special.EuclideanDistanceTo));
        var isAccepted = level.Controls.OnDoubleClick(closest);
        if (isAccepted) return true;

        // The board refused the tap, so an ordinary match is made instead.
        List<CandySwapInfo> swaps = [.. level.Search.CheckAllSwapHints().Where(hint => hint.ItemTemplate.PowerBoost == None)
            .Select(hint => new CandySwapInfo { SwapHint = hint, Score = GetValue(hint.MainPos) })];
        PerformBestMove(swaps);
        return swaps.Count > 0;
    }

    private void CalculateSquarePositionFeature(MyBoardItemSquareModel source)
    {
        var value = GetBaseValue(source);
        if (value == 0) return;
        foreach (var square in board)
            featureSquarePositionMap[IndexOf(square.Pos)] += (MaxDistance - source.Pos.EuclideanDistanceTo(square.Pos)) * value;
    }

    private int GetBaseValue(MyBoardItemSquareModel square) =>
        play.PowerUps.PropellerConsumer.Targets.GetTargetScoreForSquare(square, hasBackCarpet: false);

    private bool IsWanted(MyBoardItemSquareModel square) =>
        (square.Drop is { } drop && level.Goals.CanAddMainTargetItem(drop.Kind.Goal))
        || (square.Container?.ObstaclesItemModel.Any(obstacle => level.Goals.CanAddMainTargetItem(obstacle.Kind.FamilyGoal)) ?? false);

    private static HashSet<MyBoardItemSquarePosition> GetSwapEffectedSquares(FittedHintTemplate hint) =>
        [.. hint.Squares.SelectMany(pos => MyBoardItemSquarePosition.FourNeighbours.Select(side => pos + side).Prepend(pos))];

    private IEnumerable<MyBoardItemSquarePosition> GetPowerUpEffectedSquares(DropItemType type, MyBoardItemSquarePosition pos) =>
        type switch
        {
            Bomb => play.PowerUps.BombConsumer.GetBombTriggerPositions(pos),
            RocketHorizontal or RocketVertical => play.PowerUps.RocketConsumer.GetRocketTriggerPositions(pos, type),
            MultiColorBooster => GetRainbowSquares(None),
            Propeller => play.PowerUps.PropellerConsumer.GetPropellerTriggerPositions(pos),
            _ => [],
        };

    private IEnumerable<MyBoardItemSquarePosition> GetComboEffectedSquares(
        MyBoardItemSquarePosition primary, MyBoardItemSquarePosition secondary) =>
        (TypeAt(primary), TypeAt(secondary)) switch
        {
            var (first, second) when GetTypeScore(first) == 0 || GetTypeScore(second) == 0 => [],
            (MultiColorBooster, MultiColorBooster) => board.Where(square => square.IsBase).Select(square => square.Pos),
            (MultiColorBooster, var partner) => GetRainbowSquares(partner),
            (var partner, MultiColorBooster) => GetRainbowSquares(partner),
            (Propeller, Propeller) => play.PowerUps.PropellerConsumer.GetPropellerPropellerTriggerPositions(secondary),
            (Propeller, _) or (_, Propeller) => play.PowerUps.PropellerConsumer.GetPropellerTriggerPositions(secondary),
            (Bomb, Bomb) => play.PowerUps.BombConsumer.GetBombBombTriggerPositions(secondary),
            (Bomb, _) or (_, Bomb) => play.PowerUps.RocketConsumer.GetBombRocketPositions(secondary),
            _ => play.PowerUps.RocketConsumer.GetRocketRocketPositions(secondary),
        };

    private IReadOnlyList<MyBoardItemSquarePosition> GetRainbowSquares(DropItemType partner) =>
        play.PowerUps.MultiColorBoosterConsumer.GetMultiColorBoosterTriggerPositions(partner, discardTargets: false, dice);

    private DropItemType TypeAt(MyBoardItemSquarePosition pos) => board[pos].Drop?.Type ?? None;

    private static double MultiplierOf(DropItemType type) => type == Propeller ? PropellerMultiplier : 1;

    private int IndexOf(MyBoardItemSquarePosition pos) => pos.SquareCol + board.Width * pos.SquareRow;
}
