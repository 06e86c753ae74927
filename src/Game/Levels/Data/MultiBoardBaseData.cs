namespace Dornapel.Game.Levels.Data;

/// <summary>One of the areas of a board that are played one after another.</summary>
public sealed class MultiBoardBaseData
{
    public int index { get; set; }
    public int startX { get; set; }
    public int startY { get; set; }
    public int endX { get; set; }
    public int endY { get; set; }

    /// <summary>Whether the area's ropes, jelly and ribbons stay when the player leaves it.</summary>
    public bool isSeparated { get; set; }

    public bool Contains(int x, int y) => x >= startX && x <= endX && y >= startY && y <= endY;

    public void SetStartPosition(int x, int y)
    {
        startX = x;
        startY = y;
    }

    public void SetEndPosition(int x, int y)
    {
        endX = x;
        endY = y;
    }
}
