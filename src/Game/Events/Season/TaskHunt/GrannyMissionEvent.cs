namespace Dornapel.Game.Events.Season;

/// <summary>The stored record of a <see cref="RepeatedTask"/>.</summary>
/// <param name="currentProgressCount">Always 0.</param>
/// <param name="currentIndex">The number of claims.</param>
public sealed record GrannyMissionEvent(int currentProgressCount, int currentIndex);
