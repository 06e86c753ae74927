/*
 * Turns the lists of blocks in a level's data into models and puts them on the board, one list
 * after another. The squares of an entry are worked out first: if there are none, no model is
 * made, and otherwise the finished model is offered to the level's blocks, which can refuse it. A
 * refused block lowers the goals that it would have supplied, so that the level doesn't ask for
 * items that can't come. The creating methods only build a model, so a caller that uses one
 * directly has to add the result and adjust the goals itself.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using static Dornapel.Game.Board.SquareGroupBlockType;

namespace Dornapel.Game.Blocks;

/// <summary>Puts the blocks of a level on the board.</summary>
public static class SquareGroupBlockModelFactory
{
    public static void AddTo(Level level, CandyLevelData data, Match3MyTargetItemManager goals, MyChocoKulfiManager hiddenPieces)
    {
        foreach (var block in data.squareGroupBlocks)
            if (block.SquareGroupBlockType != None) Add(Create(level, block));
        foreach (var box in data.chocolateBlockItem) Add(CreateChocolateBox(level, box));
        foreach (var bucket in data.ChocoKulfiBuckets) Add(CreateChocoKulfiBucket(level, bucket, hiddenPieces));
        foreach (var freezer in data.IceFreezerBlockData) Add(CreateIceFreezerBlock(level, freezer));
        foreach (var collector in data.candyCollectorBlockData)
        {
            // The collector becomes a goal only once it is on the board. Add returns null both for
            // a collector without squares and for one without room, and neither is registered.
            var block = Add(CreateCandyCollector(level, collector));
            if (block is not null) goals.RegisterCandyCollectorTargetItem(collector.targetType, block);
        }
        foreach (var line in data.WoodCutterBlocks) Add(CreateWoodCutterBlock(level, line));
        foreach (var line in data.BlueCartoonBlocks) Add(CreateBlueCartoonBlock(level, line));
        foreach (var line in data.PillerBalloonBlocks) Add(CreatePillerBalloonBlock(level, line));
        // Added once per call, after the blocks, even if the level has no freezers.
        level.Mechanics.Add(MoveOrder.IceFreezers, new IceFreezerBlockManager(level));

        // The goals don't ask for the items of a block that has no room.
        SquareGroupBlockModel? Add(SquareGroupBlockModel? block)
        {
            // Without a model there is no block to read goals and a supply from, so the goals stay
            // as they are.
            if (block is null) return null;
            var hasRoom = level.Blocks.Add(block);
            if (hasRoom) return block;
            // Every goal of the block drops by the full supply: with a supply of 4 and two goals,
            // both go down by 4.
            foreach (var goal in block.Goals) goals.AddToGoalItem(goal, -block.Supply);
            return null;
        }
    }

    // The methods below return a block that isn't on the board yet, or null if its data covers no square.
    public static SquareGroupBlockModel? Create(Level level, SquareGroupBlockData block) =>
        CreateOn(BlockSquares.Of(block), squares => Create(level, block, squares));

    public static SquareGroupBlockModel? CreateChocolateBox(Level level, ChocolateBlockItemData box) =>
        CreateOn(BlockSquares.Of(box), squares => new ChocolateBoxBlockModel(level, squares));

    public static SquareGroupBlockModel? CreateChocoKulfiBucket(
        Level level, ChocoKulfiBucketData bucket, MyChocoKulfiManager hiddenPieces) =>
        CreateOn(BlockSquares.Of(bucket),
            squares => new ChocoKulfiBlockModel(level, squares, bucket.durability, bucket.itemAmount, hiddenPieces));

    public static SquareGroupBlockModel? CreateIceFreezerBlock(Level level, IceFreezerBlockData freezer) =>
        CreateOn(BlockSquares.Of(freezer), squares => new IceFreezerBlockModel(level, squares, freezer.itemAmount));

    public static SquareGroupBlockModel? CreateCandyCollector(Level level, CandyCollectorBlockData collector)
    {
        MyBoardItemSquarePosition primary = new(collector.primaryX, collector.primaryY);
        MyBoardItemSquarePosition secondary = new(collector.secondaryX, collector.secondaryY);
        var isPrimaryTopLeft = collector.primaryX <= collector.secondaryX && collector.primaryY >= collector.secondaryY;
        // Row 0 is the bottom, so the top left square has the smaller column and the larger row;
        // equal values pass too. Primary (2, 5) with secondary (4, 3) is in order, while (2, 3)
        // with (4, 5) is logged. The warning doesn't stop the collector from being created.
        if (!isPrimaryTopLeft) level.Log.Warn($"CandyCollector positions wrong: {primary}{secondary}");
        return CreateOn(
            BlockSquares.Of(collector), squares => new CandyCollectorBlockModel(level, squares, collector.targetType, collector.amount));
    }

    public static SquareGroupBlockModel? CreateWoodCutterBlock(Level level, WoodCutterBlockData line) =>
        CreateOn(BlockSquares.Of(line), squares => new LineBlockModel(level, WoodCutter, squares, line.Direction));

    public static SquareGroupBlockModel? CreateBlueCartoonBlock(Level level, BlueCartoonBlockData line) =>
        CreateOn(BlockSquares.Of(line), squares => new LineBlockModel(level, BlueCartoon, squares, line.Direction));

    /// <summary>
    /// The data gives only the squares and the direction. The hits come from the model, which
    /// starts each balloon at 3.
    /// </summary>
    public static SquareGroupBlockModel? CreatePillerBalloonBlock(Level level, PillerBalloonBlockData line) =>
        CreateOn(BlockSquares.Of(line), squares => new PillerBalloonBlockModel(level, squares, line.Direction));

    /// <summary>
    /// The count is checked before the callback runs, so a model made through here has at least one
    /// square.
    /// </summary>
    private static SquareGroupBlockModel? CreateOn(
        IReadOnlyList<MyBoardItemSquarePosition> squares, Func<IReadOnlyList<MyBoardItemSquarePosition>, SquareGroupBlockModel> create) =>
        squares.Count == 0 ? null : create(squares);

    private static SquareGroupBlockModel Create(Level level, SquareGroupBlockData block, IReadOnlyList<MyBoardItemSquarePosition> squares)
    {
        // An empty list adds 0. With an itemAmount of 6 and secondary amounts of 2 and 3,
        // secondaryAmount is 5 and hits is 11.
        var secondaryAmount = block.secondaryItemsAmount.Sum();
        var hits = block.itemAmount + secondaryAmount;
        // The initializers set Durability after the constructor has run, so they replace a value
        // set there. Jam cups are built from dropTypes and the cream machine takes its two amounts
        // separately, so neither uses the sum, and the big penguin starts at 1 whatever the data
        // says. A type without an arm of its own becomes a plain block with the sum as its
        // durability.
        return block.SquareGroupBlockType switch
        {
            JamCupsBlock => new JamCupsBlockModel(level, squares, block.dropTypes),
            StraberryPieBlock => new StraberryPieBlockModel(level, squares) { Durability = hits },
            WhiteYellowCreamMachine => new CreamMachineBlockModel(
                level, squares, white: block.itemAmount, yellow: secondaryAmount,
                CandyLevelModelFactory.CreatePattern(block.spawnPatternData, level.Dice)),
            HenBlock => new HenBlockModel(level, squares) { Durability = hits },
            BigPenguin => new BigPenguinModel(level, squares) { Durability = 1 },
            var type => new SquareGroupBlockModel(level, type, squares) { Durability = hits },
        };
    }
}
