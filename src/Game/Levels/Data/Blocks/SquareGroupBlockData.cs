using Dornapel.Game.Board;

namespace Dornapel.Game.Levels.Data;

/// <summary>A block over several squares. For the meaning of its amounts, see docs/levels.md.</summary>
public class SquareGroupBlockData
{
    public int x { get; set; }
    public int y { get; set; }
    public SquareGroupBlockType SquareGroupBlockType { get; set; }
    public int itemAmount { get; set; }
    public List<int> secondaryItemsAmount { get; set; } = [];

    /// <summary>The colour of each jam cup.</summary>
    public List<DropItemType> dropTypes { get; set; } = [];

    public CandySpawnPatternTypeData spawnPatternData { get; set; } = new();
}
