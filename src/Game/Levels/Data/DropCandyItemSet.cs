using Dornapel.Game.Board;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Levels.Data;

/// <summary>Which colours fall, each with a weight.</summary>
public sealed class DropCandyItemSet
{
    public List<DropItemType> dropItemTypes { get; set; } = [];

    /// <summary>One a colour, in the same order.</summary>
    public List<float> dropPosibility { get; set; } = [];

    /// <summary>What a new level begins with. Red is there, but does not fall.</summary>
    public static DropCandyItemSet DefaultSet() => Of(100, 100, 100, 100, 100, 0);

    public static DropCandyItemSet RandomSet() => Of(10, 10, 10, 10, 10);

    /// <summary>So many different ones.</summary>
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
