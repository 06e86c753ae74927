namespace Dornapel.Game.LevelScreens;

/// <summary>The piece drawn where ropes meet or end: the name of its picture, and its turn in degrees counter-clockwise.</summary>
public readonly record struct RopeConnectingItemView(string Piece, float Turn)
{
    public const string End = "Dot";

    private const string Four = "FourSided";
    private const string Three = "ThreeSided";
    private const string Corner = "TwoSidedCorner";
    private const string Straight = "TwoSidedStraight";

    /// <summary>Returns the piece for a joint from which ropes lead in these directions, or null if there are no ropes.</summary>
    public static RopeConnectingItemView? Of(bool down, bool right, bool up, bool left) => (down, right, up, left) switch
    {
        (false, false, false, false) => null,
        (true, true, true, true) => new(Four, 0),
        (false, true, true, true) => new(Three, 0),
        (true, false, true, true) => new(Three, 90),
        (true, true, false, true) => new(Three, 180),
        (true, true, true, false) => new(Three, 270),
        (true, true, false, false) => new(Corner, 0),
        (false, true, true, false) => new(Corner, 90),
        (false, false, true, true) => new(Corner, 180),
        (true, false, false, true) => new(Corner, 270),
        (false, true, false, true) => new(Straight, 0),
        (true, false, true, false) => new(Straight, 90),
        _ => new(End, 0),
    };
}
