using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Shared by the buttons before and in a level: after a press on one of them, all of them ignore presses for a moment.</summary>
public sealed class ImmidiateClickDetect(Clock clock)
{
    private double ignoresUntil;

    /// <summary>
    /// Returns whether to ignore a press. After an accepted press, others are ignored for <paramref name="nextClickGap"/> seconds.
    /// </summary>
    public bool IsImmidiateClick(double nextClickGap)
    {
        if (clock.Now < ignoresUntil) return true;
        ignoresUntil = clock.Now + nextClickGap;
        return false;
    }
}
