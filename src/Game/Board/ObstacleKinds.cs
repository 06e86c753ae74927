using static Dornapel.Game.Board.HitSources;
using static Dornapel.Game.Board.ObstacleItemType;

namespace Dornapel.Game.Board;

/// <summary>One row a layer of every obstacle that stands on one square.</summary>
public static class ObstacleKinds
{
    private static readonly Dictionary<ObstacleItemType, ObstacleKind> Rows = All().ToDictionary(kind => kind.Type);

    /// <summary>Every layer, in the order of the table below.</summary>
    public static IEnumerable<ObstacleKind> Everything => Rows.Values;

    /// <summary>The row of a layer. What lies on edges or under the sweets (ropes, carpets, belts) is no layer and has none.</summary>
    public static ObstacleKind Get(ObstacleItemType type) =>
        Rows.TryGetValue(type, out var kind) ? kind : throw new ArgumentException($"{type} ({(int)type}) does not stand on a square.");

    public static bool Exists(ObstacleItemType type) => Rows.ContainsKey(type);

    private static IEnumerable<ObstacleKind> All() =>
    [
        new(ItemBlockPlaceholderEnum) { Durability = 999999, Priority = 999999, HideDrop = true },

        .. Layers([SimpleBox1, SimpleBox2, SimpleBox3, SimpleBox4, SimpleBox5], 201, Match3TargetItemEnum.SimpleBox, Box(PowerBoost | Neighbor)),
        Box(PowerBoost | Neighbor)(SimpleBox3B) with
        { Family = SimpleBox1, DecreasedType = SimpleBox2, Durability = 3, Priority = 203, FamilyGoal = Match3TargetItemEnum.SimpleBox },
        Box(PowerBoost | Neighbor)(SimpleBox4B) with
        { Family = SimpleBox1, DecreasedType = SimpleBox3, Durability = 4, Priority = 204, FamilyGoal = Match3TargetItemEnum.SimpleBox },

        .. Layers([WoodenBox1, WoodenBox2, WoodenBox3, WoodenBox4], 201, Match3TargetItemEnum.WoodenBox, Box(PowerBoost)),
        .. Layers([WoodenBox1, WoodenBox2B, WoodenBox3B, WoodenBox4B], 201, Match3TargetItemEnum.WoodenBox, Box(PowerBoost)).Skip(1),

        .. Layers([IceObstacleLayer1, IceObstacleLayer2], 61, Match3TargetItemEnum.IceCubeLayer, type => new(type)
        {
            Accepts = PowerBoost | Merge,
            IsMovableObstacle = true,
            AllowSame = true,
            AllowMultiColorBoosterSelection = true,
            HaltDropAnim = true,
            AllowBackCarpetSpread = type == IceObstacleLayer1,
            MovesOnBelts = true,
        }),
    ];

    private static Func<ObstacleItemType, ObstacleKind> Box(HitSources accepts) => type =>
        new(type) { Accepts = accepts, HideDrop = true, HideChocoKulfi = true, MovesOnBelts = true };

    /// <summary>
    /// The layers of one family from the last one up: each hit takes one off, and the last flies to the goal.
    /// </summary>
    private static IEnumerable<ObstacleKind> Layers(
        IReadOnlyList<ObstacleItemType> types, int priority, Match3TargetItemEnum goal, Func<ObstacleItemType, ObstacleKind> kind) =>
        types.Select((type, below) => kind(type) with
        {
            Family = types[0],
            DecreasedType = below == 0 ? ObstacleItemType.None : types[below - 1],
            Durability = below + 1,
            Priority = priority + below,
            Goal = below == 0 ? goal : Match3TargetItemEnum.None,
            FamilyGoal = goal,
            FliesToGoal = below == 0,
        });
}
