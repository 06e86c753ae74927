using Dornapel.Game.Foundation;
using Dornapel.Game.PowerUps;

namespace Dornapel.Game.LevelScreens;

/// <summary>What is offered on the way through a level.</summary>
/// <param name="randomBoosters">One of them is given for an advertisement before a level.</param>
/// <param name="match3BoosterTypes">One of them is given for an advertisement during a level.</param>
/// <param name="repeatsAds">Out of moves, three advertisements in a row bring six moves, in place of one that brings three.</param>
/// <param name="canShowLevelCandyInfo">A level that brings something new says so before its first move.</param>
/// <param name="solvedBy">How many players in a hundred get so far, at even steps from the first level to the last.</param>
/// <param name="watchRewards">In place of <paramref name="randomBoosters"/>: the advertisement brings these, one after another.</param>
public sealed record LevelRoadData(
    IReadOnlyList<Match3BoosterType> randomBoosters, IReadOnlyList<Match3BoosterType> match3BoosterTypes,
    bool repeatsAds = false, OutOfMoveIAPDatas? movesPack = null, bool canShowLevelCandyInfo = true,
    RewardList? watchRewards = null, IReadOnlyList<double>? solvedBy = null) : IFigures
{
    public static string File => "level-road.json";

    public IEnumerable<string> Faults() =>
    [
        .. randomBoosters.Except(Match3BoosterItemSelection.TakenAlong)
            .Select(type => $"randomBoosters: {type} can't be taken into a level."),
        .. match3BoosterTypes.Except(InLevelBoosters.All).Select(type => $"match3BoosterTypes: {type} is not used on the board."),
        .. watchRewards is { Count: > 0 } ? watchRewards.Faults("watchRewards") : [],
        .. movesPack?.Faults() ?? [],
        .. solvedBy is { Count: < 2 } ? (string[])["solvedBy: needs two figures or more."] : [],
    ];
}
