using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Editor;

/// <summary>Copies and compares levels. Squares are copied field by field, because JSON would be too slow for thousands of them.</summary>
public static class LevelCopies
{
    private static readonly JsonSerializerOptions WithoutSquares = new()
    {
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { LeaveOutSquares } },
    };

    public static CandyLevelData Copy(this CandyLevelData level)
    {
        // This copies everything but the squares.
        var copy = Of(level);
        copy.squaresItem = level.squaresItem.ConvertAll(Copy);
        return copy;
    }

    /// <summary>Copies any record of a level. A level itself is copied without its squares.</summary>
    public static T Of<T>(T record) => JsonSerializer.Deserialize<T>(TextOf(record), WithoutSquares)!;

    /// <summary>Compares any two records of a level. Levels themselves are compared without their squares.</summary>
    public static bool AreSame<T>(T one, T other) => TextOf(one) == TextOf(other);

    public static bool IsSameAs(this CandyLevelData level, CandyLevelData other) =>
        level.squaresItem.Count == other.squaresItem.Count && AreSame(level, other)
        && level.squaresItem.Zip(other.squaresItem).All(pair => pair.First.IsSameAs(pair.Second));

    public static MyBoardItemSquareData Copy(this MyBoardItemSquareData square)
    {
        var copy = square.ShallowCopy();
        copy.dropItemData = square.dropItemData is { } drop ? new() { dropType = drop.dropType } : null;
        copy.obstaclesItemData = square.obstaclesItemData.ConvertAll(
            obstacle => new BoardCandyObstacleItemData { obstacleType = obstacle.obstacleType });
        copy.spawnPattern = square.spawnPattern is null ? null : Of(square.spawnPattern);
        return copy;
    }

    public static bool IsSameAs(this MyBoardItemSquareData a, MyBoardItemSquareData b) => a == b || (
        (a.x, a.y, a.squareType, a.Drop, a.rotationValue) == (b.x, b.y, b.squareType, b.Drop, b.rotationValue)
        && SquareFlag.All.All(flag => flag.Get(a) == flag.Get(b)) && a.Obstacles.SequenceEqual(b.Obstacles)
        && (a.spawnPattern == b.spawnPattern || AreSame(a.spawnPattern, b.spawnPattern)));

    private static string TextOf<T>(T record) => JsonSerializer.Serialize(record, WithoutSquares);

    private static void LeaveOutSquares(JsonTypeInfo type)
    {
        if (type.Type == typeof(CandyLevelData))
            type.Properties.Remove(type.Properties.First(field => field.Name == nameof(CandyLevelData.squaresItem)));
    }
}
