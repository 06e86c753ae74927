using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Points of an event that fly into its button.</summary>
/// <param name="Amount">The number on the trophy, or 0 for none.</param>
/// <param name="Target">Finds the button when the trophy takes off. If it returns null, the trophy fades out where it is.</param>
public sealed record Trophy(Picture Picture, int Amount, Func<Node?> Target)
{
    /// <summary>Called once when the trophy has landed, even if the flight is skipped.</summary>
    public Action? Landed { get; init; }

    /// <summary>Whether the trophy grows and settles first, jumps more sharply, and makes its target pulse slowly.</summary>
    public bool FliesAsBadge { get; init; }

    /// <summary>Sounds that replace the usual ones.</summary>
    public (string Appears, string Lands)? Sounds { get; init; }
}
