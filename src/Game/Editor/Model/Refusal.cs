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
    NoBelt,
    NothingToRemove,
    NothingToShuffle,
}
