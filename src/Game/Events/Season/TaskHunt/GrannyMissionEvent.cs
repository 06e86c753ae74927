namespace Dornapel.Game.Events.Season;

/// <summary>How often a <see cref="RepeatedTask"/> was claimed, as it is stored.</summary>
public sealed record GrannyMissionEvent(int currentProgressCount, int currentIndex);
