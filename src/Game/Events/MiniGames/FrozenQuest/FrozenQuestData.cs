using Dornapel.Game.Foundation;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Events.MiniGames;

/// <param name="PlayersToAdd">The least and the most players that chance adds at a checkpoint.</param>
/// <param name="LevelPlayersLeftCurves">
/// Each says what share of the field is still in, at even distances from the start to the goal.
/// </param>
public sealed record FrozenQuestData(
    int TotalLevelStreakToCompleteForWin, int TotalNumberOfPlayersThatCanJoin, IReadOnlyList<double> PlayersToAdd, int TotalRewardCoins,
    IReadOnlyList<IReadOnlyList<double>> LevelPlayersLeftCurves, int EventTotalRunTimeInMinutes, int EventBreakInMinutes) : IFigures
{
    /// <summary>So many floes swim in the lake.</summary>
    public const int MostCheckpoints = 7;

    private const int Month = 30 * 24 * 60;

    public static string File => "frozen-quest.json";

    public RewardDataType GetReward() => new(RewardTypes.Coin, TotalRewardCoins);

    /// <summary>The same for a seed on every screen, in every run and on every machine.</summary>
    public int GetTotalPlayersLeft(int randomSeed, int streak)
    {
        var dice = new Dice((ulong)randomSeed);
        var target = TotalLevelStreakToCompleteForWin;
        var total = TotalNumberOfPlayersThatCanJoin;
        var curve = dice.Pick(LevelPlayersLeftCurves);
        var extras = Enumerable.Range(0, target + 1).Select(_ => (int)dice.Between(PlayersToAdd[0], PlayersToAdd[1])).ToList();
        streak = Math.Clamp(streak, 0, target);
        var at = target == 0 ? 0 : (double)streak * (curve.Count - 1) / target;
        var share = double.Lerp(curve[(int)at], curve[Math.Min((int)at + 1, curve.Count - 1)], at % 1);
        // 0.29 of 100 are 29, though the product falls short of it by a hair.
        return Math.Clamp((int)(share * total + 1e-9) + extras[streak], 1, total);
    }

    public IEnumerable<string> Faults() =>
    [
        .. Check.Within(TotalLevelStreakToCompleteForWin, 1, MostCheckpoints, "totalLevelStreakToCompleteForWin"),
        .. Check.Within(TotalNumberOfPlayersThatCanJoin, 1, TotalRewardCoins, "totalNumberOfPlayersThatCanJoin"),
        .. PlayersToAdd.Count == 2 ? [] : new[] { "playersToAdd: write the least and the most, as in [0, 3]." },
        .. Check.Each(LevelPlayersLeftCurves, "levelPlayersLeftCurves",
            (curve, place) => Check.Each(curve, place, (share, at) => Check.Within(share, 0, 1, at), least: 2)),
        .. Check.Within(EventTotalRunTimeInMinutes, 1, Month, "eventTotalRunTimeInMinutes"),
        .. Check.Within(EventBreakInMinutes, 0, Month, "eventBreakInMinutes"),
    ];
}
