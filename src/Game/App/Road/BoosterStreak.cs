namespace Dornapel.Game.App;

/// <summary>A streak of wins that brings special sweets into the next level. Shown as a strip on the level's panel.</summary>
/// <param name="Step">Returns the number of wins in the streak, from 0 to <see cref="Steps"/>.</param>
/// <param name="Explain">Called when the player presses the strip.</param>
public sealed record BoosterStreak(Func<int> Step, Action? Explain = null)
{
    public const int Steps = 3;
}
