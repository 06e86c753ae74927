using Dornapel.Platform.Clips;

namespace Dornapel.Game.Board;

/// <summary>
/// Something on the board that can be drawn. It stores which clip it plays and how that clip is turned. Screens read this, but no rule
/// depends on where a picture is.
/// </summary>
public abstract class BoardItem(int guid)
{
    /// <summary>A number that is unique within this play of the level.</summary>
    public int Guid { get; } = guid;

    /// <summary>The name of its pictures and clips.</summary>
    public abstract string Name { get; }

    public Playing? Playing { get; set; }

    /// <summary>
    /// The angle in degrees by which the running clip is turned, because it was made for only one direction. The picture itself stays
    /// upright.
    /// </summary>
    public double Turn { get; set; }
}
