namespace Dornapel.Platform.Clips;

/// <summary>A sound or a burst of particles that a clip starts. Rules don't depend on it.</summary>
/// <param name="SidewaysName">The name to use instead if the object flies to the left or right.</param>
public readonly record struct Cue(double Time, CueKind Kind, string Name, string? SidewaysName = null);
