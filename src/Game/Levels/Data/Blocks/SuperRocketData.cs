using Dornapel.Game.Board;

namespace Dornapel.Game.Levels.Data;

/// <summary>Used only by the editor. The game ignores it.</summary>
public sealed class SuperRocketData
{
    public int mainX { get; set; }
    public int mainY { get; set; }
    public Match3TargetItemEnum targetItemType { get; set; }
    public int value { get; set; }
    public int index { get; set; }
    public SuperRocketDirection superRocketType { get; set; }
}
