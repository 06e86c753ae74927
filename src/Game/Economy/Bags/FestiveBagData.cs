using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <param name="Bags">One bag for every ten levels. The last bag is used for all later levels.</param>
public sealed record FestiveBagData(int SantaBagLevelGap, IReadOnlyList<RewardList> Bags) : IFigures
{
    public static string File => "festive-bag.json";

    public IEnumerable<string> Faults() =>
        [.. Check.Within(SantaBagLevelGap, 1, 10000, "santaBagLevelGap"), .. Check.Each(Bags, "bags")];
}
