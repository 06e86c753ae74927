/*
 * Adds up what a level's squares, blocks and separate lists hold for a goal, then lets the
 * spawners raise that number, and caps the result. GetTotalTargetCount runs these steps in order.
 * The two Serves overloads match drops and obstacles to the goal through the tables of kinds,
 * while blocks are matched by pairs of block and goal. Carpet takes a path of its own, because its
 * supply is the squares it has yet to reach. Nothing is kept between calls, and the level is only
 * read.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using static Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.Levels;

/// <summary>Counts how many items a level can supply for a goal.</summary>
public static class EditorTargetCounterSystem
{
    /// <summary>Stands for an unlimited supply.</summary>
    public const int Unlimited = 100000;

    /// <summary>
    /// Multiplies the entries of chocolateBlockItem, so three boxes supply 15.
    /// </summary>
    private const int ChocolatesInBox = 5;

    /// <summary>The special sweets. The player makes them, so no level can run short of them.</summary>
    private static readonly Match3TargetItemEnum[] IgnoreList = [Bomb, Rocket, MultiColorBooster, Propeller, AnyPowerUp];

    /// <param name="canCheckSpawn">Whether to count what spawners make, too.</param>
    public static int GetTotalTargetCount(Match3TargetItemEnum target, CandyLevelData level, bool canCheckSpawn = true)
    {
        if (IgnoreList.Contains(target)) return Unlimited;
        // Holes are dropped here, so neither their contents nor their spawners count in the steps
        // that take this list.
        var squares = level.squaresItem.Where(square => square.squareType == SquareEnum.Base).ToList();
        // Returns before the spawner step, so canCheckSpawn makes no difference for carpet.
        if (target == BackCarpet) return CountBareSquares(squares, level);
        var count = squares.Sum(square => CountOn(square, target)) + level.squareGroupBlocks.Sum(block => CountIn(block, target))
            + CountElsewhere(level, target);
        if (canCheckSpawn) count = AddSpawned(count, squares, level, target);
        // The sum is a long, and the cap comes before the cast, so a huge supply can't overflow
        // the int: 100020 becomes 100000.
        return (int)Math.Min(count, Unlimited);
    }

    /// <summary>
    /// One obstacle can be worth several items: a matching drop on a matching obstacle with a
    /// GoalSupply of 3 gives 1 + 3 = 4.
    /// </summary>
    private static long CountOn(MyBoardItemSquareData square, Match3TargetItemEnum target)
    {
        var hasDrop = Serves(square.dropItemData?.dropType ?? DropItemType.None, target);
        var obstacles = square.obstaclesItemData.Where(obstacle => Serves(obstacle.obstacleType, target));
        return (hasDrop ? 1 : 0) + obstacles.Sum(obstacle => (long)ObstacleKinds.Get(obstacle.obstacleType).GoalSupply);
    }

    /// <summary>
    /// The block and the goal have to match as a pair, or the block adds 0. Bottles with an
    /// itemAmount of 4 and secondary amounts of 3 and 2 give 9. A cream machine keeps its yellow
    /// amount first in the secondary list, and an empty list counts as 0.
    /// </summary>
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

    /// <summary>
    /// A single balloon spawn point is enough for an unlimited supply.
    /// </summary>
    private static long CountElsewhere(CandyLevelData level, Match3TargetItemEnum target) => target switch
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
        if (!squares.Exists(HasCarpet)) return 0;
        var areas = level.multiBoardBase;
        // Carpet in one area does nothing for another. With two areas of 20 squares and 3 carpeted
        // squares in the first, the result is 17. A level without areas counts as one whole.
        var areasWithCarpet = areas.FindAll(area => squares.Exists(square => HasCarpet(square) && area.Contains(square.x, square.y)));
        return squares.Count(square => !HasCarpet(square)
            && (areas.Count == 0 || areasWithCarpet.Exists(area => area.Contains(square.x, square.y))));

        static bool HasCarpet(MyBoardItemSquareData square) =>
            square.obstaclesItemData.Exists(obstacle => obstacle.obstacleType == ObstacleItemType.BackCarpet);
    }

    /// <summary>
    /// Patterns that run once add their items, but repeating ones only raise the count to their
    /// limit. Starting from 4, two repeating spawners with a limit of 10 give 10, not 24.
    /// </summary>
    private static long AddSpawned(long count, List<MyBoardItemSquareData> squares, CandyLevelData level, Match3TargetItemEnum target)
    {
        if (target == IceCubeLayer) count += level.IceFreezerBlockData.Sum(freezer => CountIceOf(freezer, level));
        var limits = level.limitBoardItemData;
        foreach (var square in squares.Where(square => square.spawn))
        {
            var pattern = square.spawnPattern;
            var items = pattern?.patternItems ?? [];
            var isOnce = pattern?.CandyPatterntype == CandySpawnPatternEnumTypes.Once;

            // A spawner without items of its own, or with none left, drops the level's colours.
            var dropsColours = items.Count == 0 || isOnce || items.Exists(IsAnySweet);
            if (dropsColours && Falls(level.numberOfDrop, target)) return Unlimited;

            // An item whose drop and obstacle both match is still listed once.
            var servingItems = items.Where(item => Serves(item.dropItemType, target) || Serves(item.obstacleItemType, target)).ToList();
            if (isOnce) count += servingItems.Count;
            // The limit includes the items that the level starts with.
            else if (servingItems.Count > 0) count = Math.Max(count, servingItems.Max(item => LimitOf(item, limits)));

            // Null means that no immediate item matches, and the count then stays as it is.
            if (pattern is { isImmediateSpawnAvailable: true }) count = Math.Max(count, FindImmediateLimit(limits, target) ?? count);
        }
        return count;
    }

    /// <summary>
    /// The highest limit of the items that spawners may make instead of those in their pattern. Null if no such item counts for the goal.
    /// </summary>
    private static int? FindImmediateLimit(Match3BoardItemsLimitData limits, Match3TargetItemEnum target)
    {
        var drops = limits.dropItemLimitsData.Where(limit => limit.immediateProbability > 0 && Serves(limit.dropType, target))
            .Select(limit => (int?)Amount(limit.levelLimit));
        var obstacles = limits.obstacleItemLimitsData
            .Where(limit => limit.immediateProbabilityItem > 0 && Serves(limit.obstacleItemType, target))
            .Select(limit => (int?)Amount(limit.levelMaxLimit));
        // The nullable casts above matter here: Max of an empty int? sequence is null, where a
        // plain int sequence would throw.
        return drops.Concat(obstacles).Max();
    }

    /// <summary>
    /// Counts the sweets that a freezer covers with ice when it bursts. Its own squares don't count, because they are empty by then.
    /// </summary>
    private static int CountIceOf(IceFreezerBlockData freezer, CandyLevelData level)
    {
        var board = new ClearedBoard(level);
        var own = BlockSquares.Of(freezer);
        // Without areas, AreaOf gives -1 for both squares, so the comparison holds and the whole
        // board qualifies.
        return BlockSquares.GetIcePositions(own[0])
            .Count(at => board.Squares.ContainsKey(at) && !own.Contains(at) && board.AreaOf(at) == board.AreaOf(own[0]));
    }

    /// <summary>
    /// An item with neither a drop nor an obstacle counts as a random colour, too.
    /// </summary>
    private static bool IsAnySweet(SpawnPatternItemData item) =>
        item.dropItemType == DropItemType.RandomDropColor
            || (item.dropItemType == DropItemType.None && item.obstacleItemType == ObstacleItemType.None);

    /// <summary>
    /// Colours and weights are paired by position, and a weight of 0 rules a colour out. With the
    /// default set, red therefore isn't unlimited.
    /// </summary>
    private static bool Falls(DropCandyItemSet colours, Match3TargetItemEnum target) =>
        colours.dropItemTypes.Zip(colours.dropPosibility).Any(colour => colour.Second > 0 && Serves(colour.First, target));

    /// <summary>
    /// If the item has an obstacle, that decides which limit applies. A limit for one obstacle
    /// covers its whole family, and a missing entry becomes -1, which means unlimited.
    /// </summary>
    private static int LimitOf(SpawnPatternItemData item, Match3BoardItemsLimitData limits)
    {
        if (item.obstacleItemType == ObstacleItemType.None)
            return Amount(limits.dropItemLimitsData.Find(limit => limit.dropType == item.dropItemType)?.levelLimit ?? -1);
        var family = ObstacleKinds.FamilyOf(item.obstacleItemType);
        var limitOfFamily = limits.obstacleItemLimitsData.Find(limit => ObstacleKinds.FamilyOf(limit.obstacleItemType) == family);
        return Amount(limitOfFamily?.levelMaxLimit ?? -1);
    }

    // A negative limit means that there is none.
    private static int Amount(int limit) => limit < 0 ? Unlimited : limit;

    /// <summary>
    /// Kinds missing from the table match nothing, nor do those without a goal, even if the target
    /// is None. BlueCup also serves BlueCup2, but not the other way round.
    /// </summary>
    private static bool Serves(DropItemType type, Match3TargetItemEnum target)
    {
        if (!DropKinds.Exists(type)) return false;
        var goal = DropKinds.Get(type).Goal;
        return goal != None && (goal == target || (goal, target) is (BlueCup, BlueCup2));
    }

    /// <summary>
    /// Compares the goal of the obstacle's family. The two ice layer goals stand in for each other
    /// in both directions.
    /// </summary>
    private static bool Serves(ObstacleItemType type, Match3TargetItemEnum target)
    {
        if (!ObstacleKinds.Exists(type)) return false;
        var goal = ObstacleKinds.Get(type).FamilyGoal;
        return goal != None && (goal == target || (goal, target) is (IceLayer, IceLayer2) or (IceLayer2, IceLayer));
    }
}
