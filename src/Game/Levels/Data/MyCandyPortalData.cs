namespace Dornapel.Game.Levels.Data;

/// <summary>What falls into one square comes out at the other.</summary>
public sealed class MyCandyPortalData
{
    public int inX { get; set; }
    public int inY { get; set; }
    public int outX { get; set; }
    public int outY { get; set; }

    public void SetInPosition(int x, int y)
    {
        inX = x;
        inY = y;
    }

    public void SetOutPosition(int x, int y)
    {
        outX = x;
        outY = y;
    }
}
