using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <param name="Bags">The bags in the order in which they open. The last entry is used for all later bags.</param>
public sealed record StarBagData(
    int StarBagUnlockLevel, int MinRequiredStar, int StarIncrementAmount, IReadOnlyList<RewardList> Bags) : IFigures
{
    public static string File => "star-bag.json";

    /// <summary>The first level whose stars count: the one before <c>starBagUnlockLevel</c>.</summary>
    public int FirstLevel => StarBagUnlockLevel - 1;

    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(StarBagUnlockLevel, 2, "starBagUnlockLevel"),
        .. Check.AtLeast(MinRequiredStar, 1, "minRequiredStar"),
        .. Check.AtLeast(StarIncrementAmount, 0, "starIncrementAmount"),
        .. Check.Each(Bags, "bags"),
    ];
}
