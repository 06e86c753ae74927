using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <param name="Bags">The first bag first. The last serves for all later ones.</param>
public sealed record StarBagData(int UnlockLevel, int MinRequiredStar, int StarIncrementAmount, IReadOnlyList<RewardList> Bags) : IFigures
{
    public static string File => "star-bag.json";

    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(UnlockLevel, 1, "unlockLevel"),
        .. Check.AtLeast(MinRequiredStar, 1, "minRequiredStar"),
        .. Check.AtLeast(StarIncrementAmount, 0, "starIncrementAmount"),
        .. Check.Each(Bags, "bags"),
    ];
}
