namespace Dornapel.Game.Home;

/// <summary>The side of a spot on which the bubble for choosing another look stands.</summary>
public enum ThumbPosType
{
    Left = -1,
    Right = 1,
}
