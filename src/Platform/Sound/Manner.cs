namespace Dornapel.Platform.Sound;

/// <summary>How a sound is to be played.</summary>
/// <param name="Volume">1 is as recorded.</param>
/// <param name="Gap">Seconds from one to the next of its kind. Closer together they would only be louder.</param>
/// <param name="Varies">It may sound a little different each time.</param>
public readonly record struct Manner(double Volume, double Gap, bool Varies = false);
