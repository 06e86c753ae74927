using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Points of an event on their way home.</summary>
/// <param name="Amount">With 0 it bears no figure.</param>
/// <param name="Target">Asked when it takes off. With none it fades where it is.</param>
public sealed record Trophy(Picture Picture, int Amount, Func<Node?> Target)
{
    /// <summary>Called once, also when the flight is skipped.</summary>
    public Action? Landed { get; init; }

    /// <summary>It swells and settles, jumps more sharply, and its target pulses slowly.</summary>
    public bool FliesAsBadge { get; init; }

    /// <summary>Its own, in the place of the usual ones.</summary>
    public (string Appears, string Lands)? Sounds { get; init; }
}
