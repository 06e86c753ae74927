using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Levels;

/// <summary>
/// An item that flies to its goal. The screen knows where the goal's icon is, and the clip says how far the item has come. The item is
/// invisible until the clip starts.
/// </summary>
public sealed class GoalFlight(int guid, string name, (double X, double Y) place) : Effect(guid, name, place)
{
    /// <summary>The goal whose icon it flies to. A coin has the goal <c>None</c>, and flies to the coin counter.</summary>
    public Match3TargetItemEnum Goal { get; init; }

    /// <summary>The block that released the item, and the number of parts left in it, which tells where the item lay.</summary>
    public (SquareGroupBlockModel Block, int PartsLeft)? Giver { get; init; }

    /// <summary>The block on the board that takes the item, if no icon does.</summary>
    public SquareGroupBlockModel? Collector { get; init; }
}
