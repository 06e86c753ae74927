using Dornapel.Game.Board;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Levels.Data;

/// <summary>The colours that fall, each with a weight.</summary>
public sealed class DropCandyItemSet
{
    public List<DropItemType> dropItemTypes { get; set; } = [];

    /// <summary>The weights of the colours, in the same order.</summary>
    public List<float> dropPosibility { get; set; } = [];

    /// <summary>The colours of a new level. Red is listed, but does not fall.</summary>
    public static DropCandyItemSet DefaultSet() => Of(100, 100, 100, 100, 100, 0);

    /// <summary>Five colours that fall equally often.</summary>
    public static DropCandyItemSet RandomSet() => Of(10, 10, 10, 10, 10);

    /// <summary>Picks this many different colours, whatever their weights.</summary>
    public List<DropItemType> GetRandomDropTypes(int count, Dice dice)
    {
        var types = dropItemTypes.ToList();
        dice.Shuffle(types);
        return [.. types.Take(count)];
    }

    private static DropCandyItemSet Of(params float[] weights) => new()
    {
        dropItemTypes = [.. weights.Select((_, place) => DropItemType.BlueColor + place)],
        dropPosibility = [.. weights],
    };
}
