namespace Dornapel.Game.Levels.Data;

/// <summary>One end of a portal between belts; two with the same number belong together.</summary>
public sealed class TransporterObstaclePortalData
{
    public int index { get; set; }
    public int x { get; set; }
    public int y { get; set; }
}
