using Dornapel.Game.Board;
using static Dornapel.Game.Board.DropItemType;

namespace Dornapel.Game.Engine;

/// <summary>Chooses plain sweets that the game turns into special ones by itself, and turns them.</summary>
public sealed class PowerUpPlaces(Level level)
{
    /// <summary>Chosen squares lie this many columns apart where the board lets them, and no further than the second number.</summary>
    private const int Closest = 2;
    private const int Furthest = 5;

    /// <summary>Every square that may be chosen, shuffled.</summary>
    public List<MyBoardItemSquareModel> GetRandomPowerUpPosList()
    {
        var squares = level.Board.Where(MayTurn).ToList();
        level.Dice.Shuffle(squares);
        return squares;
    }

    /// <summary>
    /// Squares spread over the columns. Where the board is too narrow there are more than asked for, the well spread ones first:
    /// take as many as you need from the front.
    /// </summary>
    public List<MyBoardItemSquarePosition> GetPowerUpPosWithRules(int count)
    {
        var free = GetRandomPowerUpPosList().ConvertAll(square => square.Pos);
        if (count < 1 || free.Count == 0) return [];
        var chosen = new List<MyBoardItemSquarePosition> { free[0] };
        foreach (var pos in free)
        {
            if (chosen.Count >= count) return chosen;
            var gaps = chosen.ConvertAll(other => Math.Abs(other.SquareCol - pos.SquareCol));
            if (gaps.Min() is >= Closest and <= Furthest) chosen.Add(pos);
        }
        if (chosen.Count < count) chosen.AddRange(free.Except(chosen).ToList());
        return chosen;
    }

    /// <summary>The order in which special sweets go off by themselves: from the top, each row from the left.</summary>
    public static void SortAllSquarePositions(List<MyBoardItemSquarePosition> positions) =>
        positions.Sort((a, b) => a.SquareRow != b.SquareRow ? b.SquareRow.CompareTo(a.SquareRow) : a.SquareCol.CompareTo(b.SquareCol));

    public void CreatePowerUpAt(MyBoardItemSquarePosition pos, DropItemType type)
    {
        var square = level.Board[pos];
        level.Drops.Discard(square);
        // What lay below may have gone while it formed.
        level.Drops.CreatePowerBoost(square, type, isFast: true, nearEnd: () => level.Gravity.FindSquareGravity(square));
    }

    /// <summary>Turns a sweet into any special one that the player knows by this level.</summary>
    public void CreateRandPowerUpAtCellPos(MyBoardItemSquarePosition pos, int levelNumber)
    {
        DropItemType[] known = [RocketHorizontal, RocketVertical, Propeller, Bomb];
        CreatePowerUpAt(pos, known[level.Dice.Next(Math.Clamp(levelNumber, 2, 4))]);
    }

    private bool MayTurn(MyBoardItemSquareModel square) =>
        square is { IsBase: true, IsLocked: false, HasObstacleItem: false, Drop: { } drop }
        && drop.Kind is { IsPowerBoost: false, LeavesAtExit: false }
        && !level.Spawner.IsLimited_Drop(drop.Type);
}
