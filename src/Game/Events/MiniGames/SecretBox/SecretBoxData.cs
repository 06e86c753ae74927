using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.MiniGames;

/// <param name="EntryPrice">The prices of a day's games after the free one. The last price holds for all further games.</param>
/// <param name="ContinuePrice">The prices of the continues within a game. The last price holds for all further continues.</param>
/// <param name="MyRewardData">The steps of a game.</param>
public sealed record SecretBoxData(
    IReadOnlyList<int> EntryPrice, IReadOnlyList<int> ContinuePrice, int GrandPrizeAmount,
    IReadOnlyList<Vexo_SecretBoxScriptable> MyRewardData) : IFigures
{
    public const int Cloches = 4;

    /// <summary>The number of kinds of reward that fit on the board of won rewards.</summary>
    private const int MaxKinds = 8;

    public static string File => "secret-box.json";

    public IEnumerable<string> Faults()
    {
        List<string> faults =
        [
            .. Check.Each(EntryPrice, "entryPrice", (price, at) => Check.AtLeast(price, 1, at)),
            .. Check.Each(ContinuePrice, "continuePrice", (price, at) => Check.AtLeast(price, 1, at)),
            .. Check.AtLeast(GrandPrizeAmount, 1, "grandPrizeAmount"),
            .. Check.Each(MyRewardData, "myRewardData", (step, at) => step.Faults(at)),
        ];
        if (faults.Count > 0) return faults;
        // The grand prize consists of coins. Coal is the bomb, which wins nothing.
        var kinds = MyRewardData.SelectMany(step => step.RewardGroup).Select(reward => reward.SelectRewardType).Append(RewardTypes.Coin);
        return Check.Within(kinds.Distinct().Count(kind => kind != RewardTypes.Coal), 1, MaxKinds, "myRewardData, kinds of reward");
    }
}
