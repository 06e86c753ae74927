using Dornapel.Game.Foundation;
using Dornapel.Game.PowerUps;

namespace Dornapel.Game.LevelScreens;

/// <summary>The offers before, during and after a level.</summary>
/// <param name="randomBoosters">One of these boosters is given for an advertisement before a level.</param>
/// <param name="match3BoosterTypes">One of these boosters is given for an advertisement during a level.</param>
/// <param name="repeatsAds">Whether three advertisements give six more moves. Otherwise, one advertisement gives three.</param>
/// <param name="canShowLevelCandyInfo">Whether a level shows its new item before the first move.</param>
/// <param name="solvedBy">The percentages of players who reach a level, for evenly spaced levels from the first to the last.</param>
/// <param name="watchRewards">Advertisements before a level pay these in turn, instead of <paramref name="randomBoosters"/>.</param>
public sealed record LevelRoadData(
    IReadOnlyList<Match3BoosterType> randomBoosters, IReadOnlyList<Match3BoosterType> match3BoosterTypes,
    bool repeatsAds = false, OutOfMoveIAPDatas? movesPack = null, bool canShowLevelCandyInfo = true,
    RewardList? watchRewards = null, IReadOnlyList<double>? solvedBy = null) : IFigures
{
    public static string File => "level-road.json";

    public IEnumerable<string> Faults() =>
    [
        .. randomBoosters.Except(Match3BoosterItemSelection.StartBoosters)
            .Select(type => $"randomBoosters: {type} can't be taken into a level."),
        .. match3BoosterTypes.Except(InLevelBoosters.All).Select(type => $"match3BoosterTypes: {type} is not used on the board."),
        .. watchRewards is { Count: > 0 } ? watchRewards.Faults("watchRewards") : [],
        .. movesPack?.Faults() ?? [],
        .. solvedBy is { Count: < 2 } ? (string[])["solvedBy: needs two figures or more."] : [],
    ];
}
