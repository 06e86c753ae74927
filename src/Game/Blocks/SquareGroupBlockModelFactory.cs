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
            if (block.SquareGroupBlockType != None) Add(BlockSquares.Of(block), squares => Create(level, block, squares));
        foreach (var box in data.chocolateBlockItem) Add(BlockSquares.Of(box), squares => new ChocolateBoxBlockModel(level, squares));
        foreach (var bucket in data.ChocoKulfiBuckets)
            Add(BlockSquares.Of(bucket), squares => new ChocoKulfiBlockModel(level, squares, bucket.durability, bucket.itemAmount, hiddenPieces));
        foreach (var freezer in data.IceFreezerBlockData) Add(BlockSquares.Of(freezer), squares => new IceFreezerBlockModel(level, squares, freezer.itemAmount));
        foreach (var collector in data.candyCollectorBlockData)
            if (Add(BlockSquares.Of(collector), squares => new CandyCollectorBlockModel(level, squares, collector.targetType, collector.amount)) is { } block)
                goals.RegisterCandyCollectorTargetItem(collector.targetType, block);
        foreach (var line in data.WoodCutterBlocks) Add(BlockSquares.Of(line), squares => new LineBlockModel(level, WoodCutter, squares, line.Direction));
        foreach (var line in data.BlueCartoonBlocks) Add(BlockSquares.Of(line), squares => new LineBlockModel(level, BlueCartoon, squares, line.Direction));
        foreach (var line in data.PillerBalloonBlocks) Add(BlockSquares.Of(line), squares => new PillerBalloonBlockModel(level, squares, line.Direction));

        level.Mechanics.Add(MoveTurn.IceFreezers, new IceFreezerBlockManager(level));

        // What a block that has no place would have given, no goal asks for.
        SquareGroupBlockModel? Add(IReadOnlyList<MyBoardItemSquarePosition> squares, Func<IReadOnlyList<MyBoardItemSquarePosition>, SquareGroupBlockModel> create)
        {
            if (squares.Count == 0) return null;
            var block = create(squares);
            if (level.Blocks.Add(block)) return block;
            foreach (var goal in block.Goals) goals.AddToGoalItem(goal, -block.Supply);
            return null;
        }
    }

    private static SquareGroupBlockModel Create(Level level, SquareGroupBlockData block, IReadOnlyList<MyBoardItemSquarePosition> squares)
    {
        var hits = block.itemAmount + block.secondaryItemsAmount.Sum();
        return block.SquareGroupBlockType switch
        {
            JamCupsBlock => new JamCupsBlockModel(level, squares, block.dropTypes),
            StraberryPieBlock => new StraberryPieBlockModel(level, squares) { Durability = hits },
            WhiteYellowCreamMachine => new CreamMachineBlockModel(
                level, squares, block.itemAmount, hits - block.itemAmount, CandyLevelModelFactory.CreatePattern(block.spawnPatternData, level.Dice)),
            HenBlock => new HenBlockModel(level, squares) { Durability = hits },
            BigPenguin => new BigPenguinModel(level, squares) { Durability = 1 },
            var type => new SquareGroupBlockModel(level, type, squares) { Durability = hits },
        };
    }
}
