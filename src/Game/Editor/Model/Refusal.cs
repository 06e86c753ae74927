namespace Dornapel.Game.Editor;

/// <summary>Why an edit can't be made.</summary>
public enum Refusal
{
    NoSquare,
    OverTheEdge,
    OverAnother,
    OneOfAFamily,
    RopeIsThere,
    DropInLeaves,
    PortalIsThere,
    NoRoomForExit,
    OverPortal,
    NoBelt,
    NothingToRemove,
    NothingToShuffle,
}
