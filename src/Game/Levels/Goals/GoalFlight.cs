using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Levels;

/// <summary>
/// Something collected on its way to its goal. Whoever draws knows where the goal's icon stands; the flight's clip says how far
/// it has come. Before the clip begins it counts as on its way, and is not to be seen.
/// </summary>
public sealed class GoalFlight(int guid, string name, (double X, double Y) place) : Effect(guid, name, place)
{
    /// <summary>The goal whose icon it flies to; none: the coin counter.</summary>
    public Match3TargetItemEnum Goal { get; init; }

    /// <summary>The block that let it out, and how much was left in it then: it starts where it lay among the rest.</summary>
    public (SquareGroupBlockModel Block, int PartsLeft)? Giver { get; init; }

    /// <summary>The block on the board that takes it, when no icon does.</summary>
    public SquareGroupBlockModel? Collector { get; init; }
}
