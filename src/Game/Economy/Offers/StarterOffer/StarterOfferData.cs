using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <param name="ShowAtLevel">The offer first appears at the level before this one.</param>
/// <param name="ShowAtLevelGap">The number of levels after which the offer appears again, until the player takes it.</param>
public sealed record StarterOfferData(int ShowAtLevel, int ShowAtLevelGap, int DefaultCoinsToGive) : IFigures
{
    public static string File => "starter-offer.json";

    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(ShowAtLevel, 2, "showAtLevel"),
        .. Check.AtLeast(ShowAtLevelGap, 1, "showAtLevelGap"),
        .. Check.AtLeast(DefaultCoinsToGive, 1, "defaultCoinsToGive"),
    ];
}
