namespace Dornapel.Platform.Clips;

/// <summary>Something that a clip sets off for eyes and ears only: a sound, or a burst of particles.</summary>
/// <param name="Sideways">In its place, where the thing flies to the left or right.</param>
public readonly record struct Cue(double Time, CueKind Kind, string Name, string? Sideways = null);
