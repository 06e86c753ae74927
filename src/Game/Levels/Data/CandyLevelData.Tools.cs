using Dornapel.Game.Board;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Levels.Data;

// What a designer does with a record.
public partial class CandyLevelData
{
    private string name = "";

    /// <summary>The file that it was read from; empty for one that was made in memory.</summary>
    public string GetNameOfThisLevel() => name;

    internal void Name(string file) => name = file;

    /// <summary>Makes it an empty level. Only the stars stay.</summary>
    public void Clean()
    {
        boardWidth = boardHeight = totalMoves = randomItem = activeBoostersAt = bgId = tutorialMaxLevelNumber = 0;
        (numberOfDrop, limitBoardItemData, candyInfoData) = (new(), new(), new());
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

    /// <summary>After the size has changed: gives the squares their places anew, row by row.</summary>
    public void ModifyBoardDataAccordingToGridWidthAndGridHeight()
    {
        foreach (var (index, square) in squaresItem.Take(boardWidth * boardHeight).Index())
            (square.y, square.x) = Math.DivRem(index, boardWidth);
    }

    /// <summary>Every square begins with a sweet of any colour.</summary>
    public void SetAllBaseBoard() => squaresItem.ForEach(square => square.dropItemData = new() { dropType = DropItemType.RandomDropColor });

    public void PrintAllObstaclesItem(Log log)
    {
        foreach (var (index, square) in squaresItem.Index())
            foreach (var obstacle in square.obstaclesItemData) log.Info($"Squ : {index} - {obstacle.obstacleType}");
    }

    /// <summary>The squares that begin with what a goal asks for.</summary>
    public void PrintTotalDropItemTypeObstacles(Log log)
    {
        foreach (var (index, square) in squaresItem.Index())
        {
            if (square is not { squareType: SquareEnum.Base, dropItemData.dropType: var drop }) continue;
            foreach (var _ in targetItems.Where(goal => (int)goal.type == (int)drop)) log.Info($"Squ : {index} - {drop}");
        }
    }

    public void PrintPatternItemData(Log log)
    {
        foreach (var (index, square) in squaresItem.Index())
            foreach (var _ in square.spawnPattern?.patternItems ?? []) log.Error($"index :  {index}  has spawn pattern");
    }
}
