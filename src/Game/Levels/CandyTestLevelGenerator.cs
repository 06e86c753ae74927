using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Chance;
using static Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.Levels;

/// <summary>Makes levels out of nothing: one to try the board on, and as many random ones as anybody likes.</summary>
public sealed class CandyTestLevelGenerator(Dice dice)
{
    private const int TestSize = 10;
    private const int Endless = 9999;

    /// <summary>The chance, out of a hundred, of a ring on each square of the test level.</summary>
    private const int RingChance = 10;

    /// <summary>A full board with some rings, and goals that nobody reaches.</summary>
    public CandyLevelData GenerateTestLevelData()
    {
        var level = CreateLevel(TestSize, TestSize, holeChance: 0);
        foreach (var square in level.squaresItem)
            if (dice.Next(100) < RingChance)
                square.obstaclesItemData.Add(
                    new() { obstacleType = dice.Next(2) == 0 ? ObstacleItemType.DiamondRing1 : ObstacleItemType.DiamondRing2 });
        level.targetItems =
            [new() { type = DiamondRing, targetItemAmount = Endless }, new() { type = JamCups, targetItemAmount = Endless }];
        level.totalMoves = Endless;
        return level;
    }

    /// <summary>A board of holes and sweets whose halves mirror each other.</summary>
    /// <param name="width">0: any size, and the same for <paramref name="height"/>.</param>
    public CandyLevelData GenerateRandomLevelData(int width = 0, int height = 0)
    {
        var holeChance = dice.Next(10, dice.Next(1, 10) > 5 ? 15 : 30);
        if (width == 0 || height == 0) (width, height) = (dice.Next(7, 12), dice.Next(7, 12));
        var level = CreateLevel(width, height, holeChance);
        level.totalMoves = dice.Next(15, 31);
        AddGoals(level);
        return level;
    }

    /// <summary>Spreads more obstacles of the kinds that lie there: the more there are of one, the more come.</summary>
    public void GenerateObstacleData(List<MyBoardItemSquareData> squares)
    {
        var kinds = squares.SelectMany(square => square.obstaclesItemData).GroupBy(obstacle => obstacle.obstacleType)
            .Where(kind => kind.Key != ObstacleItemType.None).Select(kind => (Type: kind.Key, Count: kind.Count())).ToList();
        foreach (var (type, count) in kinds)
            foreach (var square in squares.Where(square => square.squareType != SquareEnum.None))
                if (dice.Next(100) < count) square.obstaclesItemData.Add(new() { obstacleType = type });
    }

    private CandyLevelData CreateLevel(int width, int height, int holeChance)
    {
        var isHole = new bool[width, height];
        for (var x = 0; x < (width + 1) / 2; x++)
            for (var y = 0; y < height; y++) isHole[x, y] = isHole[width - 1 - x, y] = dice.Next(100) < holeChance;

        var level = new CandyLevelData
        {
            boardWidth = width,
            boardHeight = height,
            numberOfDrop = DropCandyItemSet.RandomSet(),
        };
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
                level.squaresItem.Add(isHole[x, y] ? new() { x = x, y = y } : new()
                {
                    x = x,
                    y = y,
                    squareType = SquareEnum.Base,
                    dropItemData = new() { dropType = DropItemType.RandomDropColor },
                    // Where a column begins with a hole, its sweets come in below.
                    spawn = Enumerable.Range(y + 1, height - y - 1).All(above => isHole[x, above]),
                });
        return level;
    }

    private void AddGoals(CandyLevelData level)
    {
        var count = dice.Next(1, 3);
        var colours = level.numberOfDrop.GetRandomDropTypes(count, dice).Select(colour => (Match3TargetItemEnum)colour);
        List<Match3TargetItemEnum> goals = [.. colours, dice.Pick([Bomb, Rocket, MultiColorBooster, AnyPowerUp, SimpleBox, IceLayer])];
        dice.Shuffle(goals);
        foreach (var goal in goals)
        {
            var amount = dice.Next(10, 31);
            if (level.targetItems.Count < count && EditorTargetValidationService.ValidateTarget(goal, amount, level).Result)
                level.targetItems.Add(new() { type = goal, targetItemAmount = amount });
        }
    }
}
