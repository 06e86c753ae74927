using Dornapel.Game.Foundation;

namespace Dornapel.Game.Levels.Data;

/// <summary>
/// One level as it is stored. The names of its members are the keys of level files, spelling included: they never change.
/// A play builds its own board from it and changes nothing here.
/// </summary>
public partial class CandyLevelData
{
    public int boardWidth { get; set; }

    public int boardHeight { get; set; }

    public DropCandyItemSet numberOfDrop { get; set; } = new();

    public int totalMoves { get; set; }

    /// <summary>Stars for winning it.</summary>
    public int rewardStar { get; set; } = 1;

    /// <summary>Kept for the designers' tools; no play reads it.</summary>
    public int randomItem { get; set; }

    /// <summary>After so many moves the boosters come that were chosen before the play.</summary>
    public int activeBoostersAt { get; set; }

    public Match3BoardItemsLimitData limitBoardItemData { get; set; } = new();

    public int bgId { get; set; }

    public List<Match3DropTargetItemData> targetItems { get; set; } = [];

    /// <summary>Row by row from the bottom left.</summary>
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

    /// <summary>The lesson plays only while the player has not reached this level; 0: always.</summary>
    public int tutorialMaxLevelNumber { get; set; }

    public List<MultiBoardBaseData> multiBoardBase { get; set; } = [];

    public List<Match3BoosterType> disabledBoosterTypes { get; set; } = [];

    /// <summary>In the order in which they are played: by their numbers, or as they are listed where one has none.</summary>
    public IReadOnlyList<MultiBoardBaseData> FindAreasInOrder() =>
        multiBoardBase.Exists(area => area.index < 1) ? multiBoardBase : [.. multiBoardBase.OrderBy(area => area.index)];
}
