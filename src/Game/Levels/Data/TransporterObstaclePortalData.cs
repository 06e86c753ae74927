namespace Dornapel.Game.Levels.Data;

/// <summary>One end of a portal between belts. The other end has the same index.</summary>
public sealed class TransporterObstaclePortalData
{
    public int index { get; set; }
    public int x { get; set; }
    public int y { get; set; }
}
