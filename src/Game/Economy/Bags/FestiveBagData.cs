using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <param name="SantaBagLevelGap">The number of levels from one bag to the next.</param>
/// <param name="Bags">
/// The first is for levels 24-33, the second for 34-43 and so on, whatever the gap is. The last is also for all later levels.
/// </param>
public sealed record FestiveBagData(int SantaBagLevelGap, IReadOnlyList<RewardList> Bags) : IFigures
{
    public static string File => "festive-bag.json";

    public IEnumerable<string> Faults() =>
        [.. Check.Within(SantaBagLevelGap, 1, 10000, "santaBagLevelGap"), .. Check.Each(Bags, "bags")];
}
