using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using static Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.Levels;

/// <summary>Counts how many items a level can supply for a goal.</summary>
public static class EditorTargetCounterSystem
{
    /// <summary>Stands for an unlimited supply.</summary>
    public const int Unlimited = 100000;

    private const int ChocolatesInBox = 5;

    /// <summary>The special sweets. The player makes them, so no level can run short of them.</summary>
    private static readonly Match3TargetItemEnum[] IgnoreList = [Bomb, Rocket, MultiColorBooster, Propeller, AnyPowerUp];

    /// <param name="canCheckSpawn">Whether to count what spawners make, too.</param>
    public static int GetTotalTargetCount(Match3TargetItemEnum target, CandyLevelData level, bool canCheckSpawn = true)
    {
        if (IgnoreList.Contains(target)) return Unlimited;
        var squares = level.squaresItem.Where(square => square.squareType == SquareEnum.Base).ToList();
        if (target == BackCarpet) return CountBareSquares(squares, level);
        var count = squares.Sum(square => CountOn(square, target)) + level.squareGroupBlocks.Sum(block => CountIn(block, target))
            + CountInOther(level, target);
        return (int)Math.Min(canCheckSpawn ? AddSpawned(count, squares, level, target) : count, Unlimited);
    }

    private static long CountOn(MyBoardItemSquareData square, Match3TargetItemEnum target) =>
        (Serves(square.dropItemData?.dropType ?? DropItemType.None, target) ? 1 : 0)
        + square.obstaclesItemData.Where(obstacle => Serves(obstacle.obstacleType, target))
            .Sum(obstacle => (long)ObstacleKinds.Get(obstacle.obstacleType).GoalSupply);

    private static long CountIn(SquareGroupBlockData block, Match3TargetItemEnum target) => (block.SquareGroupBlockType, target) switch
    {
        (SquareGroupBlockType.MilkBottlesBlock, MilkBottle) or (SquareGroupBlockType.FlowerSeedBlock, FlowerSeed) =>
            block.itemAmount + block.secondaryItemsAmount.Sum(),
        (SquareGroupBlockType.JamCupsBlock, JamCups) => block.dropTypes.Count(type => type != DropItemType.None),
        (SquareGroupBlockType.StraberryPieBlock, StraberryPie) or (SquareGroupBlockType.HenBlock, HenBlock) => 1,
        (SquareGroupBlockType.WhiteYellowCreamMachine, WhiteCream) => block.itemAmount,
        (SquareGroupBlockType.WhiteYellowCreamMachine, YellowCream) => block.secondaryItemsAmount.FirstOrDefault(),
        _ => 0,
    };

    private static long CountInOther(CandyLevelData level, Match3TargetItemEnum target) => target switch
    {
        ChocoKulfi => level.ChocoKulfis.Count + level.ChocoKulfiBuckets.Sum(bucket => (long)bucket.itemAmount),
        PurpleChocolate => ChocolatesInBox * level.chocolateBlockItem.Count,
        BlueCartoon => level.BlueCartoonBlocks.Count,
        Balloon when level.squaresItem.Exists(square => square.balloonSpawnPoint) => Unlimited,
        _ => 0,
    };

    /// <summary>Counts the squares that carpet can spread to: the bare ones in every area that has some carpet.</summary>
    private static int CountBareSquares(List<MyBoardItemSquareData> squares, CandyLevelData level)
    {
        static bool HasCarpet(MyBoardItemSquareData square) =>
            square.obstaclesItemData.Exists(obstacle => obstacle.obstacleType == ObstacleItemType.BackCarpet);
        var allValidBoards =
            level.multiBoardBase.Where(part => squares.Exists(square => HasCarpet(square) && part.Contains(square.x, square.y))).ToList();
        if (!squares.Exists(HasCarpet)) return 0;
        return squares.Count(square => !HasCarpet(square)
            && (level.multiBoardBase.Count == 0 || allValidBoards.Exists(part => part.Contains(square.x, square.y))));
    }

    private static long AddSpawned(long count, List<MyBoardItemSquareData> squares, CandyLevelData level, Match3TargetItemEnum target)
    {
        if (target == IceCubeLayer) count += level.IceFreezerBlockData.Sum(freezer => CountIceOf(freezer, level));
        var limits = level.limitBoardItemData;
        foreach (var square in squares.Where(square => square.spawn))
        {
            var items = square.spawnPattern?.patternItems ?? [];
            var isOnce = square.spawnPattern?.CandyPatterntype == CandySpawnPatternEnumTypes.Once;
            // A spawner without items of its own, or with none left, drops the level's colours.
            if ((items.Count == 0 || isOnce || items.Exists(IsAnySweet)) && Falls(level.numberOfDrop, target)) return Unlimited;
            var made = items.Where(item => Serves(item.dropItemType, target) || Serves(item.obstacleItemType, target)).ToList();
            if (isOnce) count += made.Count;
            else if (made.Count > 0) count = Math.Max(count, made.Max(item => LimitOf(item, limits)));
            if (square.spawnPattern is not { isImmediateSpawnAvailable: true }) continue;
            foreach (var limit in limits.dropItemLimitsData.Where(limit => limit.immediateProbability > 0
                && Serves(limit.dropType, target)))
                count = Math.Max(count, Amount(limit.levelLimit));
            foreach (var limit in limits.obstacleItemLimitsData.Where(limit => limit.immediateProbabilityItem > 0
                && Serves(limit.obstacleItemType, target)))
                count = Math.Max(count, Amount(limit.levelMaxLimit));
        }
        return count;
    }

    /// <summary>Counts the sweets that a freezer covers with ice when it bursts. Its own squares are empty by then.</summary>
    private static int CountIceOf(IceFreezerBlockData freezer, CandyLevelData level)
    {
        var board = new ClearedBoard(level);
        var own = BlockSquares.Of(freezer);
        return BlockSquares.GetIcePositions(own[0])
            .Count(at => board.Squares.ContainsKey(at) && !own.Contains(at) && board.AreaOf(at) == board.AreaOf(own[0]));
    }

    private static bool IsAnySweet(SpawnPatternItemData item) =>
        item.dropItemType == DropItemType.RandomDropColor
            || (item.dropItemType == DropItemType.None && item.obstacleItemType == ObstacleItemType.None);

    private static bool Falls(DropCandyItemSet colours, Match3TargetItemEnum target) =>
        colours.dropItemTypes.Zip(colours.dropPosibility).Any(colour => colour.Second > 0 && Serves(colour.First, target));

    private static int LimitOf(SpawnPatternItemData item, Match3BoardItemsLimitData limits) =>
        item.obstacleItemType == ObstacleItemType.None
            ? Amount(limits.dropItemLimitsData.Find(limit => limit.dropType == item.dropItemType)?.levelLimit ?? -1)
            : Amount(limits.obstacleItemLimitsData.Find(
                limit =>
                    ObstacleKinds.FamilyOf(limit.obstacleItemType) == ObstacleKinds.FamilyOf(item.obstacleItemType))?.levelMaxLimit ?? -1);

    private static int Amount(int limit) => limit < 0 ? Unlimited : limit;

    private static bool Serves(DropItemType type, Match3TargetItemEnum target) =>
        DropKinds.Exists(type) && DropKinds.Get(type).Goal is not None and var goal
            && (goal == target || (goal, target) is (BlueCup, BlueCup2));

    private static bool Serves(ObstacleItemType type, Match3TargetItemEnum target) =>
        ObstacleKinds.Exists(type) && ObstacleKinds.Get(type).FamilyGoal is not None and var goal
        && (goal == target || (goal, target) is (IceLayer, IceLayer2) or (IceLayer2, IceLayer));
}
