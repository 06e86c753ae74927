namespace Dornapel.Game.App;

/// <summary>Wins in a row that bring special sweets into the next level. The road shows its strip and its basket.</summary>
/// <param name="Step">From 0 to <see cref="Steps"/>; 0 while the event does not run. Asked before the level starts.</param>
/// <param name="Explain">What a press on the strip opens.</param>
public sealed record BoosterStreak(Func<int> Step, Action? Explain = null)
{
    public const int Steps = 3;
}
