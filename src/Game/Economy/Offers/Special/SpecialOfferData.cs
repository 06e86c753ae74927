using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

public sealed record SpecialOfferData(int LevelGap, RewardList Rewards) : IFigures
{
    public static string File => "special-offer.json";

    public IEnumerable<string> Faults() => [.. Check.Within(LevelGap, 1, 10000, "levelGap"), .. Rewards.Faults("rewards")];
}
