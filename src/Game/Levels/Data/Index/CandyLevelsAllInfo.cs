/*
 * Pairs the index entries of levels with a version code and an update time.
 */
namespace Dornapel.Game.Levels.Data;

/// <summary>The index of levels.</summary>
public sealed class CandyLevelsAllInfo
{
    public long updateTime { get; set; }
    public int versionCode { get; set; }
    public List<CandyLevelInfo> candyLevelInfos { get; set; } = [];
}
