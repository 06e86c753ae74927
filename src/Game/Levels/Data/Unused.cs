using Dornapel.Game.Board;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Levels.Data;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class BoardCandyObstacleItemLimitData
{
    /// <summary>Whether nothing was filled in.</summary>
    public bool IsDefault() => (boardMaxLimit, levelMaxLimit, immediateProbabilityItem) == (0, 0, 0);

    public void Clear()
    {
        boardMaxLimit = 0;
        levelMaxLimit = 0;
        immediateProbabilityItem = 0;
    }
}

public sealed partial class CandyCollectorBlockData
{
    /// <summary>The size in squares, whichever of the two corners comes first.</summary>
    public (int Width, int Height) GetSize() => (Math.Abs(secondaryX - primaryX) + 1, Math.Abs(primaryY - secondaryY) + 1);
}

public partial class CandyLevelData
{
    /// <summary>Empties the level, except for its stars.</summary>
    public void Clean()
    {
        boardWidth = 0;
        boardHeight = 0;
        totalMoves = 0;
        randomItem = 0;
        activeBoostersAt = 0;
        bgId = 0;
        tutorialMaxLevelNumber = 0;
        numberOfDrop = new();
        limitBoardItemData = new();
        candyInfoData = new();
        targetItems = [];
        squaresItem = [];
        ChocoKulfis = [];
        squareGroupBlocks = [];
        candyPortalData = [];
        candyCollectorBlockData = [];
        IceFreezerBlockData = [];
        WoodCutterBlocks = [];
        BlueCartoonBlocks = [];
        PillerBalloonBlocks = [];
        tutorialBaseData = [];
        chocolateBlockItem = [];
        ChocoKulfiBuckets = [];
        superRocket = [];
        transporterObstaclePortals = [];
        multiBoardBase = [];
        disabledBoosterTypes = [];
    }

    /// <summary>Puts a random sweet on every square.</summary>
    public void SetAllBaseBoard() => squaresItem.ForEach(square => square.dropItemData = new() { dropType = DropItemType.RandomDropColor });

    public void PrintAllObstaclesItem(Log log)
    {
        foreach (var (index, square) in squaresItem.Index())
            foreach (var obstacle in square.obstaclesItemData) log.Info($"Squ : {index} - {obstacle.obstacleType}");
    }

    /// <summary>Logs each square once for every goal that asks for the drop on it.</summary>
    public void PrintTotalDropItemTypeObstacles(Log log)
    {
        foreach (var (index, square) in squaresItem.Index())
        {
            if (square is not { squareType: SquareEnum.Base, dropItemData.dropType: var drop }) continue;
            foreach (var _ in targetItems.Where(goal => (int)goal.type == (int)drop)) log.Info($"Squ : {index} - {drop}");
        }
    }

    /// <summary>Logs each square once for every item of its spawn pattern.</summary>
    public void PrintPatternItemData(Log log)
    {
        foreach (var (index, square) in squaresItem.Index())
            foreach (var _ in square.spawnPattern?.patternItems ?? []) log.Error($"index :  {index}  has spawn pattern");
    }
}

public sealed partial class DropCandyItemLimitData
{
    /// <summary>Whether nothing was filled in.</summary>
    public bool IsDefault() => (boardLimit, levelLimit, immediateProbability) == (0, 0, 0);

    public void Clear()
    {
        boardLimit = 0;
        levelLimit = 0;
        immediateProbability = 0;
    }
}
