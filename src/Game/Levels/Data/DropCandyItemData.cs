using Dornapel.Game.Board;

namespace Dornapel.Game.Levels.Data;

/// <summary>The drop that lies on a square at the start.</summary>
public sealed class DropCandyItemData
{
    /// <summary><see cref="DropItemType.RandomDropColor"/> becomes a new random colour in each play.</summary>
    public DropItemType dropType { get; set; }
}
