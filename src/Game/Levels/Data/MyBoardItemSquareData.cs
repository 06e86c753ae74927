using Dornapel.Game.Board;

namespace Dornapel.Game.Levels.Data;

/// <summary>One square of a level. A hole needs only its place.</summary>
public sealed class MyBoardItemSquareData
{
    public int x { get; set; }
    public int y { get; set; }
    public SquareEnum squareType { get; set; }

    /// <summary>Null if the square starts empty.</summary>
    public DropCandyItemData? dropItemData { get; set; }

    public List<BoardCandyObstacleItemData> obstaclesItemData { get; set; } = [];
    public bool spawn { get; set; }
    public bool exitPoint { get; set; }
    public bool disableShuffle { get; set; }
    public bool disableYellowJellySpread { get; set; }
    public bool disableCreamMachine { get; set; }

    /// <summary>Kept for the editor. No rule asks for it.</summary>
    public bool disableCake { get; set; }

    public bool disableLadybug { get; set; }
    public bool balloonSpawnPoint { get; set; }

    /// <summary>Kept for the editor. No rule asks for it.</summary>
    public bool highMissilePriority { get; set; }

    /// <summary>Quarter turns of an obstacle that has a direction.</summary>
    public int rotationValue { get; set; }

    public CandySpawnPatternTypeData? spawnPattern { get; set; }

    /// <summary>Returns a copy that shares the drop, the obstacles and the pattern with this square.</summary>
    public MyBoardItemSquareData ShallowCopy() => (MyBoardItemSquareData)MemberwiseClone();

    public override string ToString() => $"[{x},{y}] {squareType} {dropItemData?.dropType ?? DropItemType.None}";
}
