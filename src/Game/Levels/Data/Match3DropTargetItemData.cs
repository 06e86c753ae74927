/*
 * Pairs the kind of item a goal asks for with its amount.
 */
using Dornapel.Game.Board;

namespace Dornapel.Game.Levels.Data;

public sealed class Match3DropTargetItemData
{
    public Match3TargetItemEnum type { get; set; }
    public int targetItemAmount { get; set; }
}
