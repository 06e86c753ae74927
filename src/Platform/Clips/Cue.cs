namespace Dornapel.Platform.Clips;

/// <summary>Something that a clip sets off for eyes and ears only: a sound, or a burst of particles.</summary>
public readonly record struct Cue(double Time, CueKind Kind, string Name);
