namespace Dornapel.Game.Levels.Data;

/// <summary>A square: its column and row.</summary>
public sealed class TutorialPositionData
{
    public int x { get; set; } = 1;
    public int y { get; set; } = 1;
}
