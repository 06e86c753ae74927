namespace Dornapel.Game.Levels.Data;

/// <summary>A square, or a place between squares.</summary>
public sealed class TutorialPositionData
{
    public float x { get; set; } = 1;
    public float y { get; set; } = 1;
}
