namespace Dornapel.Game.Levels.Data;

/// <summary>The column and the row of a square, counted from 0.</summary>
public sealed class TutorialPositionData
{
    public int x { get; set; } = 1;
    public int y { get; set; } = 1;
}
