namespace Dornapel.Game.Home;

/// <summary>The position of the bubble for choosing another look: to the left or right of its spot.</summary>
public enum ThumbPosType
{
    Left = -1,
    Right = 1,
}
