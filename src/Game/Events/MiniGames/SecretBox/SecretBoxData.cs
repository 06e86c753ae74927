using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.MiniGames;

/// <param name="EntryPrice">Of a day's games after the free one. The last holds for all further ones.</param>
/// <param name="ContinuePrice">Of a game's continues, likewise.</param>
/// <param name="MyRewardData">The steps of a game.</param>
public sealed record SecretBoxData(
    IReadOnlyList<int> EntryPrice, IReadOnlyList<int> ContinuePrice, int GrandPrizeAmount,
    IReadOnlyList<Vexo_SecretBoxScriptable> MyRewardData) : IFigures
{
    public const int Cloches = 4;

    /// <summary>So many kinds of reward fit on the tray.</summary>
    private const int MostKinds = 8;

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
        var kinds = MyRewardData.SelectMany(step => step.RewardGroup).Select(one => one.SelectRewardType).Append(RewardTypes.Coin);
        return Check.Within(kinds.Except([RewardTypes.Coal]).Count(), 1, MostKinds, "myRewardData, kinds of reward");
    }
}
