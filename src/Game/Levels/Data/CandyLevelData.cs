using Dornapel.Game.Foundation;

namespace Dornapel.Game.Levels.Data;

/// <summary>
/// A level as it is stored. Its members have the names of the keys in level files, so their spelling never changes. A play builds its own
/// board from it and changes nothing here.
/// </summary>
public partial class CandyLevelData
{
    public int boardWidth { get; set; }

    public int boardHeight { get; set; }

    /// <summary>The colours that fall.</summary>
    public DropCandyItemSet numberOfDrop { get; set; } = new();

    public int totalMoves { get; set; }

    /// <summary>The stars for winning the level.</summary>
    public int rewardStar { get; set; } = 1;

    /// <summary>Kept for the designers' tools; no play reads it.</summary>
    public int randomItem { get; set; }

    /// <summary>The number of moves after which the player's chosen boosters appear.</summary>
    public int activeBoostersAt { get; set; }

    public Match3BoardItemsLimitData limitBoardItemData { get; set; } = new();

    public int bgId { get; set; }

    public List<Match3DropTargetItemData> targetItems { get; set; } = [];

    /// <summary>The squares, row by row from the bottom left.</summary>
    public List<MyBoardItemSquareData> squaresItem { get; set; } = [];

    public List<ChocoKulfiItemData> ChocoKulfis { get; set; } = [];

    public List<SquareGroupBlockData> squareGroupBlocks { get; set; } = [];

    public List<MyCandyPortalData> candyPortalData { get; set; } = [];

    public List<CandyCollectorBlockData> candyCollectorBlockData { get; set; } = [];

    public List<IceFreezerBlockData> IceFreezerBlockData { get; set; } = [];

    public List<WoodCutterBlockData> WoodCutterBlocks { get; set; } = [];

    public List<BlueCartoonBlockData> BlueCartoonBlocks { get; set; } = [];

    public List<PillerBalloonBlockData> PillerBalloonBlocks { get; set; } = [];

    public List<TutorialBaseData> tutorialBaseData { get; set; } = [];

    public CandyInfoData candyInfoData { get; set; } = new();

    public List<ChocolateBlockItemData> chocolateBlockItem { get; set; } = [];

    public List<ChocoKulfiBucketData> ChocoKulfiBuckets { get; set; } = [];

    /// <summary>Kept for the designers' tools; no play reads it.</summary>
    public List<SuperRocketData> superRocket { get; set; } = [];

    public List<TransporterObstaclePortalData> transporterObstaclePortals { get; set; } = [];

    /// <summary>The level from which players no longer get the lesson. With 0, all players get it.</summary>
    public int tutorialMaxLevelNumber { get; set; }

    public List<MultiBoardBaseData> multiBoardBase { get; set; } = [];

    public List<Match3BoosterType> disabledBoosterTypes { get; set; } = [];

    /// <summary>The areas in the order of play: by number, or as listed if any area has no number.</summary>
    public IReadOnlyList<MultiBoardBaseData> FindAreasInOrder() =>
        multiBoardBase.Exists(area => area.index < 1) ? multiBoardBase : [.. multiBoardBase.OrderBy(area => area.index)];
}
