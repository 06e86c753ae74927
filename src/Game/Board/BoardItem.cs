using Dornapel.Platform.Clips;

namespace Dornapel.Game.Board;

/// <summary>
/// Something on the board that can be drawn. It knows which clip it plays and how that clip is turned; whoever draws asks
/// it, and no rule asks where a picture happens to be.
/// </summary>
public abstract class BoardItem(int guid)
{
    /// <summary>Tells it apart from all else in this play of the level.</summary>
    public int Guid { get; } = guid;

    /// <summary>The name that its pictures and clips carry.</summary>
    public abstract string Name { get; }

    public Playing? Playing { get; set; }

    /// <summary>
    /// Degrees by which the running clip is turned. Clips with a direction are made for one; the picture itself stays upright.
    /// </summary>
    public double Turn { get; set; }
}
