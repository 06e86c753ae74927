using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.DevTools;

/// <summary>Searches the levels that come with the game.</summary>
public sealed class UnknownItemCodeFinder(LoadLevelFromScriptable levels)
{
    private const int MaxLevels = 8000;

    public List<CandyLevelData> LoadAllLevels() =>
        [.. Enumerable.Range(0, MaxLevels).Select(levels.DirectGetLevelFromResource).OfType<CandyLevelData>()];

    /// <summary>Returns the numbers of the levels that have an obstacle which isn't excluded. A comma follows each number.</summary>
    public string FindAllLevelsWithBlock(int startLevel, int endLevel, IReadOnlyList<ObstacleItemType> excludeBlockEditorInGroupSearch) =>
        string.Concat(
            from number in Enumerable.Range(startLevel, Math.Max(0, endLevel - startLevel + 1))
            let obstacles = levels.DirectGetLevelFromResource(number)?.squaresItem.SelectMany(square => square.obstaclesItemData) ?? []
            where obstacles.Select(obstacle => obstacle.obstacleType).Except(excludeBlockEditorInGroupSearch).Any()
            select $"{number},");
}
