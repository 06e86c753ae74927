namespace Dornapel.Game.Editor;

/// <summary>The kinds of things that tools paint.</summary>
public enum EditorActionSelection
{
    Shape,
    DropType,
    ObstacleType,
    BlockType,
    InPortal,
    OutPortal,
    ConveyorPortal,

    /// <summary>A spawner, an exit, a balloon point or a switch.</summary>
    Flag,
    SpawnPattern,
}
