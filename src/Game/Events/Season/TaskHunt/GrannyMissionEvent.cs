namespace Dornapel.Game.Events.Season;

/// <summary>The stored record of a <see cref="RepeatedTask"/>: its index is the number of claims.</summary>
public sealed record GrannyMissionEvent(int currentProgressCount, int currentIndex);
