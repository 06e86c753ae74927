namespace Dornapel.Game.Home;

/// <summary>The side of its spot on which the bubble for choosing again stands.</summary>
public enum ThumbPosType
{
    Left = -1,
    Right = 1,
}
