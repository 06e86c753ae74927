namespace Dornapel.Game.Editor;

/// <summary>Why an edit can't be made.</summary>
public enum Refusal
{
    NoSquare,
    OverTheEdge,

    /// <summary>The block would lie over another block.</summary>
    OverAnother,

    /// <summary>The square already has an obstacle of the same family.</summary>
    OneOfAFamily,

    /// <summary>The square on the other side of the edge already has this rope.</summary>
    RopeIsThere,

    /// <summary>A teddy can't be replaced while leaves lie over it.</summary>
    DropInLeaves,
    PortalIsThere,

    /// <summary>A portal's exit needs a hole above it, or the upper edge of the board.</summary>
    NoRoomForExit,

    /// <summary>A new square would fill the hole above a portal's exit.</summary>
    OverPortal,
    NoBelt,
    NothingToRemove,
    NothingToShuffle,
}
