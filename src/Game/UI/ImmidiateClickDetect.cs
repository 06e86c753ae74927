using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Shared by the buttons before and in a level: after a press on one of them, all of them ignore presses for a moment.</summary>
public sealed class ImmidiateClickDetect(Clock clock)
{
    private double previouseTime;

    /// <summary>Returns whether to ignore a press. An ignored press doesn't extend the wait.</summary>
    public bool IsImmidiateClick(double nextClickGap)
    {
        if (clock.Now < previouseTime) return true;
        previouseTime = clock.Now + nextClickGap;
        return false;
    }
}
