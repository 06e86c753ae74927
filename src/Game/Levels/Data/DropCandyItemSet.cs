using Dornapel.Game.Board;

namespace Dornapel.Game.Levels.Data;

/// <summary>Which colours fall, each with a weight.</summary>
public sealed class DropCandyItemSet
{
    public List<DropItemType> dropItemTypes { get; set; } = [];

    /// <summary>One a colour, in the same order.</summary>
    public List<float> dropPosibility { get; set; } = [];
}
