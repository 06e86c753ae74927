/*
 * Holds the level from which the ad-free game is offered, and reports a negative one as a fault.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

public sealed record NoAdsData(int UnlockLevel) : IFigures
{
    public static string File => "no-ads.json";

    public IEnumerable<string> Faults() => Check.AtLeast(UnlockLevel, 0, "unlockLevel");
}
