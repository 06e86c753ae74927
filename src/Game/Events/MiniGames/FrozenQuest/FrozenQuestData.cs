using Dornapel.Game.Foundation;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Events.MiniGames;

/// <param name="PlayersToAdd">
/// Two limits. A random number between them, rounded down, is added to the players left at a checkpoint.
/// </param>
/// <param name="LevelPlayersLeftCurves">Curves with the share of players left, at equal steps from start to goal.</param>
public sealed record FrozenQuestData(
    int TotalLevelStreakToCompleteForWin, int TotalNumberOfPlayersThatCanJoin, IReadOnlyList<double> PlayersToAdd, int TotalRewardCoins,
    IReadOnlyList<IReadOnlyList<double>> LevelPlayersLeftCurves, int EventTotalRunTimeInMinutes, int EventBreakInMinutes) : IFigures
{
    /// <summary>The number of floes in the lake.</summary>
    public const int MaxCheckpoints = 7;

    private const int MinutesPerMonth = 30 * 24 * 60;

    public static string File => "frozen-quest.json";

    public RewardDataType GetReward() => new(RewardTypes.Coin, TotalRewardCoins);

    /// <summary>
    /// Returns the number of players left after this many wins. It follows from the seed, so it is the same on every device.
    /// </summary>
    public int GetTotalPlayersLeft(int randomSeed, int streak)
    {
        var dice = new Dice((ulong)randomSeed);
        var target = TotalLevelStreakToCompleteForWin;
        var total = TotalNumberOfPlayersThatCanJoin;
        var curve = dice.Pick(LevelPlayersLeftCurves);
        var extras = new List<int>();
        for (var checkpoint = 0; checkpoint <= target; checkpoint++) extras.Add((int)dice.Between(PlayersToAdd[0], PlayersToAdd[1]));

        streak = Math.Clamp(streak, 0, target);
        var position = target == 0 ? 0 : (double)streak * (curve.Count - 1) / target;
        var before = (int)position;
        var after = Math.Min(before + 1, curve.Count - 1);
        var share = double.Lerp(curve[before], curve[after], position % 1);
        // 0.29 of 100 is 29, but the product is a tiny fraction less.
        return Math.Clamp((int)(share * total + 1e-9) + extras[streak], 1, total);
    }

    public IEnumerable<string> Faults() =>
    [
        .. Check.Within(TotalLevelStreakToCompleteForWin, 1, MaxCheckpoints, "totalLevelStreakToCompleteForWin"),
        // Even if all players win, each gets at least one coin.
        .. Check.Within(TotalNumberOfPlayersThatCanJoin, 1, TotalRewardCoins, "totalNumberOfPlayersThatCanJoin"),
        .. PlayersToAdd.Count == 2 ? []
            : new[] { "playersToAdd: write two limits, as in [0, 4]. A random number between them is added, rounded down." },
        .. Check.Each(LevelPlayersLeftCurves, "levelPlayersLeftCurves",
            (curve, place) => Check.Each(curve, place, (share, at) => Check.Within(share, 0, 1, at), min: 2)),
        .. Check.Within(EventTotalRunTimeInMinutes, 1, MinutesPerMonth, "eventTotalRunTimeInMinutes"),
        .. Check.Within(EventBreakInMinutes, 0, MinutesPerMonth, "eventBreakInMinutes"),
    ];
}
