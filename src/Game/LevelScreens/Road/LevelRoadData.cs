using Dornapel.Game.Foundation;
using Dornapel.Game.PowerUps;

namespace Dornapel.Game.LevelScreens;

/// <summary>The offers before, during and after a level.</summary>
/// <param name="randomBoosters">One of these boosters is given for an advertisement before a level.</param>
/// <param name="match3BoosterTypes">One of these boosters is given for an advertisement during a level.</param>
/// <param name="repeatsAds">Whether a player without moves may watch three advertisements for six moves, instead of one for three.</param>
/// <param name="canShowLevelCandyInfo">Whether a level shows its new item before the first move.</param>
/// <param name="solvedBy">The percentage of players who get this far, at even steps from the first level to the last.</param>
/// <param name="watchRewards">The rewards that the advertisement before a level pays one after another, instead of
/// <paramref name="randomBoosters"/>.</param>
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
