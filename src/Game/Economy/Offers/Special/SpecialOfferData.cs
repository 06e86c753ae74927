/*
 * Holds the level gap and the rewards of the special offer; a gap of 0 is refused because
 * Vexo_SpecialOfferController divides by it.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

public sealed record SpecialOfferData(int SpecialOfferLevelGap, RewardList Rewards) : IFigures
{
    public static string File => "special-offer.json";

    public IEnumerable<string> Faults() =>
        [.. Check.Within(SpecialOfferLevelGap, 1, 10000, "specialOfferLevelGap"), .. Rewards.Faults("rewards")];
}
