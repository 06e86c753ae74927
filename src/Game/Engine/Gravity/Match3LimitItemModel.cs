using Dornapel.Game.Board;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Engine;

/// <summary>Counts and limits of the drops and obstacles of one play. Obstacles are counted by family.</summary>
public sealed class Match3LimitItemModel(Dice dice)
{
    public ItemCounter<DropItemType> Drops { get; } = new(dice);

    public ItemCounter<ObstacleItemType> Obstacles { get; } = new(dice);
}
