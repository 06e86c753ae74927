namespace Dornapel.Game.Levels.Data;

/// <summary>A portal. Things that fall into its entrance come out at its exit.</summary>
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
