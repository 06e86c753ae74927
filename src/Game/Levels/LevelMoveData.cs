/*
 * Holds a table that overrides the number of moves of single levels and reports the entries that
 * can't be used. LevelMovesHandler turns its list into a dictionary keyed by level.
 */
using System.Text.Json.Serialization;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Levels;

/// <summary>Changed numbers of moves for some levels: { "data": [{ "level": 12, "moves": 25 }] }.</summary>
public sealed record LevelMoveData(IReadOnlyList<LevelMoveData.MoveData> data) : IFigures
{
    public static string File => "moves.json";

    public static bool IsOptional => true;

    public IEnumerable<string> Faults()
    {
        foreach (var entry in data.Where(entry => entry.level < 1 || entry.moves < 1))
            yield return $"level {entry.level}: it can't have {entry.moves} moves.";
        // That dictionary can't hold a level twice, so a repeated level is a fault even if both
        // entries agree.
        foreach (var duplicate in data.CountBy(entry => entry.level).Where(count => count.Value > 1))
            yield return $"level {duplicate.Key}: it is listed {duplicate.Value} times.";
    }

    public readonly record struct MoveData([property: JsonRequired] int level, [property: JsonRequired] int moves);
}
