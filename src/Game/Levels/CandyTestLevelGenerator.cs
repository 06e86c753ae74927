using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Logging;
using static Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.Levels;

/// <summary>Generates random levels: an endless one to try the board on, and ordinary ones.</summary>
public sealed class CandyTestLevelGenerator(Dice dice, Log? log = null)
{
    private const int TestSize = 10;
    private const int Endless = 9999;

    /// <summary>The chance of a hole, in per cent.</summary>
    private int emptySquarePossibility;

    /// <summary>The chance of a ring on a square, in per cent.</summary>
    private int obstacleSquarePossibility = 10;

    /// <summary>A full board with some rings, and goals that can't be reached.</summary>
    public CandyLevelData GenerateTestLevelData()
    {
        emptySquarePossibility = 0;
        obstacleSquarePossibility = 10;
        var level = CreateLevel(TestSize, TestSize);
        // Adds the rings.
        GenerateObstacleData(level);
        level.targetItems =
            [new() { type = DiamondRing, targetItemAmount = Endless }, new() { type = JamCups, targetItemAmount = Endless }];
        level.totalMoves = Endless;
        return level;
    }

    /// <summary>A symmetrical board of sweets and holes.</summary>
    /// <param name="width">If this or <paramref name="height"/> is 0, both are random.</param>
    public CandyLevelData GenerateRandomLevelData(int width = 0, int height = 0)
    {
        var maxPossibility = dice.Next(1, 10) > 5 ? 15 : 30;
        emptySquarePossibility = dice.Next(10, maxPossibility);
        obstacleSquarePossibility = 0;
        if (width == 0 || height == 0)
        {
            width = dice.Next(7, 12);
            height = dice.Next(7, 12);
        }
        var level = CreateLevel(width, height);
        GenerateLimitData(level);
        GenerateTargetData(level);
        return level;
    }

    /// <summary>
    /// Adds more obstacles of the kinds on the board. The more there are of a kind, the more are added. A square gets only one of a family.
    /// </summary>
    public void GenerateObstacleData(List<MyBoardItemSquareData> squares)
    {
        foreach (var (type, count) in GetAllUniqueObstacleWithCountFromLevel(squares))
            foreach (var square in squares.Where(IsBase))
                if (dice.Next(100) < count && !square.obstaclesItemData.Exists(obstacle => IsRelated(obstacle.obstacleType, type)))
                    square.obstaclesItemData.Add(new() { obstacleType = type });
    }

    /// <summary>Counts the obstacles of each kind, in the order in which the kinds first appear.</summary>
    public OrderedDictionary<ObstacleItemType, int> GetAllUniqueObstacleWithCountFromLevel(List<MyBoardItemSquareData> squares)
    {
        var counts = new OrderedDictionary<ObstacleItemType, int>(squares.SelectMany(square => square.obstaclesItemData)
            .Where(obstacle => obstacle.obstacleType != ObstacleItemType.None).CountBy(obstacle => obstacle.obstacleType));
        foreach (var (type, count) in counts) log?.Debug($"{type} {count}");
        return counts;
    }

    private static bool IsRelated(ObstacleItemType one, ObstacleItemType other) =>
        ObstacleKinds.FamilyOf(one) == ObstacleKinds.FamilyOf(other);

    private static bool IsBase(MyBoardItemSquareData square) => square.squareType != SquareEnum.None;

    private CandyLevelData CreateLevel(int width, int height)
    {
        var level = new CandyLevelData { boardWidth = width, boardHeight = height, numberOfDrop = DropCandyItemSet.RandomSet() };
        GenerateSquares(level);
        GenerateDrops(level);
        GenerateSpawnPointData(level);
        return level;
    }

    private void GenerateSquares(CandyLevelData level)
    {
        var width = level.boardWidth;
        var height = level.boardHeight;
        var isHole = new bool[width, height];
        for (var x = 0; x < (width + 1) / 2; x++)
            for (var y = 0; y < height; y++)
            {
                isHole[x, y] = dice.Next(100) < emptySquarePossibility;
                isHole[width - 1 - x, y] = isHole[x, y];
            }

        // First the columns from the left edge to the middle, then those from the right edge.
        var columns = Enumerable.Range(0, (width + 1) / 2).Concat(Enumerable.Range(0, width / 2).Select(x => width - 1 - x));
        foreach (var x in columns)
            for (var y = 0; y < height; y++)
                level.squaresItem.Add(new() { x = x, y = y, squareType = isHole[x, y] ? SquareEnum.None : SquareEnum.Base });
    }

    private static void GenerateDrops(CandyLevelData level)
    {
        foreach (var square in level.squaresItem.Where(IsBase)) square.dropItemData = new() { dropType = DropItemType.RandomDropColor };
    }

    private static void GenerateSpawnPointData(CandyLevelData level)
    {
        foreach (var square in level.squaresItem.Where(square => IsBase(square) && square.y + 1 == level.boardHeight)) square.spawn = true;
    }

    /// <summary>Puts rings on random squares.</summary>
    private void GenerateObstacleData(CandyLevelData level)
    {
        foreach (var square in level.squaresItem.Where(IsBase))
            if (dice.Next(100) < obstacleSquarePossibility)
                square.obstaclesItemData.Add(new() { obstacleType = ObstacleItemType.DiamondRing1 + dice.Next(2) });
    }

    private void GenerateLimitData(CandyLevelData level) => level.totalMoves = dice.Next(15, 31);

    private void GenerateTargetData(CandyLevelData level)
    {
        var goalCount = dice.Next(1, 3);
        var colours = level.numberOfDrop.GetRandomDropTypes(goalCount, dice).Select(colour => (Match3TargetItemEnum)colour);
        List<Match3TargetItemEnum> candidates = [.. colours, dice.Pick([Bomb, Rocket, MultiColorBooster, AnyPowerUp, SimpleBox, IceLayer])];
        dice.Shuffle(candidates);
        foreach (var goal in candidates)
        {
            var amount = dice.Next(10, 31);
            var isWanted = level.targetItems.Count < goalCount;
            if (isWanted && EditorTargetValidationService.ValidateTarget(goal, amount, level) is { Result: true })
                level.targetItems.Add(new() { type = goal, targetItemAmount = amount });
        }
    }
}
