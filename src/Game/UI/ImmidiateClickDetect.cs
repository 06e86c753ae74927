using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>The one guard of the buttons before and in a level: after one of them has acted, none does for a moment.</summary>
public sealed class ImmidiateClickDetect(Clock clock)
{
    private double previouseTime;

    /// <summary>True: the press is to be refused. A refused one doesn't make the wait longer.</summary>
    public bool IsImmidiateClick(double nextClickGap)
    {
        if (clock.Now < previouseTime) return true;
        previouseTime = clock.Now + nextClickGap;
        return false;
    }
}
