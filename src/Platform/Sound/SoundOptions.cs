namespace Dornapel.Platform.Sound;

/// <summary>How a sound is played.</summary>
/// <param name="Volume">1 is as recorded.</param>
/// <param name="Gap">The shortest time between two plays, in seconds. Plays closer together would only sound louder.</param>
/// <param name="Varies">Whether each play sounds a little different.</param>
public readonly record struct SoundOptions(double Volume, double Gap, bool Varies = false);
