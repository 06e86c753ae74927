using Dornapel.Game.Board;

namespace Dornapel.Game.Levels.Data;

/// <summary>Kept for the designers' tools; no play reads it.</summary>
public sealed class SuperRocketData
{
    public int mainX { get; set; }
    public int mainY { get; set; }
    public Match3TargetItemEnum targetItemType { get; set; }
    public int value { get; set; }
    public int index { get; set; }
    public SuperRocketDirection superRocketType { get; set; }
}
