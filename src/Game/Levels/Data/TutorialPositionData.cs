namespace Dornapel.Game.Levels.Data;

/// <summary>A square, or a place between squares.</summary>
public sealed class TutorialPositionData
{
    public float x { get; set; }
    public float y { get; set; }
}
