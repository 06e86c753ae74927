namespace Dornapel.Game.App;

/// <summary>A row of wins that brings special sweets into the next level. Shown as a strip on the level's panel.</summary>
/// <param name="Step">From 0 to <see cref="Steps"/>; 0 while the event isn't running. Called before the level starts.</param>
/// <param name="Explain">Called when the player presses the strip.</param>
public sealed record BoosterStreak(Func<int> Step, Action? Explain = null)
{
    public const int Steps = 3;
}
