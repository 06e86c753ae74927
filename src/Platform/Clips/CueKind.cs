/*
 * Separates the two sorts of Cue, which ClipReader reads from separate lists.
 */
namespace Dornapel.Platform.Clips;

public enum CueKind
{
    Sound,
    Particles,
}
