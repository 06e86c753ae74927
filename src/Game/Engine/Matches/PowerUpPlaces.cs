using Dornapel.Game.Board;
using static Dornapel.Game.Board.DropItemType;

namespace Dornapel.Game.Engine;

/// <summary>Chooses plain sweets, and makes special ones of them without a match.</summary>
public sealed class PowerUpPlaces(Level level)
{
    /// <summary>The distance in columns between chosen squares, if the board has room for it.</summary>
    private const int MinColumnGap = 2;
    private const int MaxColumnGap = 5;

    /// <summary>All squares that may be chosen, in random order.</summary>
    public List<MyBoardItemSquareModel> GetRandomPowerUpPosList()
    {
        var squares = level.Board.Where(CanBecomePowerUp).ToList();
        level.Dice.Shuffle(squares);
        return squares;
    }

    /// <summary>
    /// Returns squares that are spread over the columns. If there are fewer than <paramref name="count"/>, all other squares that may be
    /// chosen follow, so take only as many as you need.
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
            if (gaps.Min() is >= MinColumnGap and <= MaxColumnGap) chosen.Add(pos);
        }
        if (chosen.Count < count) chosen.AddRange(free.Except(chosen).ToList());
        return chosen;
    }

    /// <summary>
    /// Sorts squares in the order in which special sweets go off by themselves: from the top row, which has the highest number, and each
    /// row from the left.
    /// </summary>
    public static void SortAllSquarePositions(List<MyBoardItemSquarePosition> positions) =>
        positions.Sort((a, b) => a.SquareRow != b.SquareRow ? b.SquareRow.CompareTo(a.SquareRow) : a.SquareCol.CompareTo(b.SquareCol));

    public void CreatePowerUpAt(MyBoardItemSquarePosition pos, DropItemType type)
    {
        var square = level.Board[pos];
        level.Drops.Discard(square);
        // The squares below may have become empty in the meantime, and then the special sweet has to fall.
        level.Drops.CreatePowerBoost(square, type, isFast: true, nearEnd: () => level.Gravity.FindSquareGravity(square));
    }

    /// <summary>Makes a sweet a random special one: a rocket, from level 3 also a propeller, and from level 4 also a bomb.</summary>
    public void CreateRandPowerUpAtCellPos(MyBoardItemSquarePosition pos, int levelNumber)
    {
        DropItemType[] known = [RocketHorizontal, RocketVertical, Propeller, Bomb];
        var knownCount = Math.Clamp(levelNumber, 2, known.Length);
        CreatePowerUpAt(pos, known[level.Dice.Next(knownCount)]);
    }

    private bool CanBecomePowerUp(MyBoardItemSquareModel square) =>
        square is { IsBase: true, IsLocked: false, HasObstacleItem: false, Drop: { } drop }
        && drop.Kind is { IsPowerBoost: false, LeavesAtExit: false }
        && !level.Spawner.IsLimited_Drop(drop.Type);
}
