using Dornapel.Game.Board;

namespace Dornapel.Game.Levels.Data;

/// <summary>How many drops of a kind there may be.</summary>
public sealed partial class DropCandyItemLimitData
{
    public DropItemType dropType { get; set; }
    public int boardLimit { get; set; }

    /// <summary>Negative if there is no limit.</summary>
    public int levelLimit { get; set; }

    /// <summary>The chance in per cent that the item comes as soon as there is room for one.</summary>
    public int immediateProbability { get; set; }
}
