/*
 * Turns the results of several separate checks into one list of findings with texts for the
 * designer. Check runs them on the level data without playing it, and Join later merges in what
 * the robots found. Both put faults before warnings. Some checks deliver plain text, so Rules has
 * to pick the kind of a finding from the wording: a changed phrase in LevelCheck would change the
 * kind here.
 */
using Dornapel.Game.Board;
using Dornapel.Game.DevTools.Analysis;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.Play.Lessons;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>Lists the faults of a level, and then the warnings. The rules are those of the game's own checks.</summary>
public sealed class LevelAudit(KindNames names)
{
    /// <summary>
    /// Warnings must stay last, as the only part that yields warnings:
    /// EditorAllLevelTargetCounterSystem looks at the first finding alone to tell whether a level
    /// is faulted.
    /// </summary>
    public List<Finding> Check(CandyLevelData level) =>
        [.. Goals(level).Concat(Portals(level)).Concat(Areas(level)).Concat(Rules(level)).Concat(Warnings(level))];

    /// <summary>Adds the robots' findings to those that were found without playing.</summary>
    public List<Finding> Join(IEnumerable<Finding> found, IEnumerable<ProofFinding> robotFindings) =>
        [.. found.Concat(robotFindings.Select(ToFinding)).OrderBy(finding => finding.IsWarning)];

    private Finding ToFinding(ProofFinding found)
    {
        // A warning without a goal isn't about the goals, but for example about the lesson.
        var kind = found is { Goal: Match3TargetItemEnum.None, IsWarning: true } ? CheckKind.Rules : CheckKind.Goals;
        // Only the first line of the robots' text is kept. The goal is carried over, so the
        // finding can still be tied to it.
        return new(kind, names.UsePaletteNames(found.Text.Split('\n')[0]), found.IsWarning) { Goal = found.Goal };
    }

    private IEnumerable<Finding> Goals(CandyLevelData level)
    {
        foreach (var (place, goal) in level.targetItems.Index())
        {
            var missing = EditorTargetValidationService.FindMissing(place, level);
            if (missing > 0) yield return Missing("Check/Goal", place, goal.type, missing);
        }
        foreach (var (place, block) in level.candyCollectorBlockData.Index())
        {
            // An amount of 9 with 6 such items counted gives 3 missing. Zero or less means that
            // there are enough, and yields nothing.
            var missing = block.amount - EditorTargetCounterSystem.GetTotalTargetCount(block.targetType, level);
            if (missing > 0) yield return Missing("Check/Collector", place, block.targetType, missing);
        }

        // These faults come as text alone, so their Goal keeps its default value.
        foreach (var fault in GoalCheck.FindFaults(level)) yield return new(CheckKind.Goals, names.UsePaletteNames(fault));

        // Places count from 0 in the data and from 1 in the text.
        Finding Missing(string key, int place, Match3TargetItemEnum goal, int missing) =>
            new(CheckKind.Goals, names.Text(key, ("number", place + 1), ("kind", names.Of(goal)), ("missing", missing))) { Goal = goal };
    }

    /// <summary>
    /// Findings of this kind make a level unplayable, which keeps the robots from trying it.
    /// </summary>
    private IEnumerable<Finding> Portals(CandyLevelData level)
    {
        foreach (var (place, portal) in level.candyPortalData.Index())
        {
            // A portal that lacks both ends is reported once, for its exit.
            if (portal.Exit is null) yield return Unfinished("Check/NoExit", place + 1);
            else if (portal.Entry is null) yield return Unfinished("Check/NoEntry", place + 1);
        }
        // The ends of a belt portal belong together by their index, and there must be exactly two.
        // One end or three give a single finding, which names the shared index and not a place in
        // the list.
        foreach (var (index, _) in level.transporterObstaclePortals.CountBy(end => end.index).Where(pair => pair.Value != 2))
            yield return Unfinished("Check/BeltPortal", index);

        Finding Unfinished(string key, int number) => new(CheckKind.Portals, names.Text(key, number));
    }

    private IEnumerable<Finding> Areas(CandyLevelData level)
    {
        var areas = level.FindAreasInOrder();

        // A single area is played as the whole board, and needs no check.
        var checkedAreas = areas.Count > 1 ? areas : [];
        foreach (var (place, area) in checkedAreas.Index())
        {
            var squares = SquaresOf(area);
            // An area is compared only with those before it, so an overlap of the first and third
            // is reported once, for the third. An area without any square of the level is reported
            // as empty and not compared.
            if (!squares.Exists(at => level.SquareAt(at) is not null)) yield return Odd("Check/EmptyArea", area);
            else if (areas.Take(place).SelectMany(SquaresOf).Intersect(squares).Any()) yield return Odd("Check/OverArea", area);
        }
        // The numbers count from 1 in the order of the areas, so number 2 is areas[1].
        foreach (var number in EditorTargetValidationService.FindUnequalAreas(level)) yield return Odd("Check/Area", areas[number - 1]);

        Finding Odd(string key, MultiBoardBaseData area) => new(CheckKind.Areas, names.Text(key, area.index));

        static List<Square> SquaresOf(MultiBoardBaseData area) =>
            [.. BoardSquareFinder.GetSquaresBetween(new(area.startX, area.startY), new(area.endX, area.endY))];
    }

    // Leaves out portal ends that are not set yet. They lie at [-1,-1], and Portals reports them.
    private IEnumerable<Finding> Rules(CandyLevelData level) => LevelCheck.FindFaults(level)
        .Where(fault => !fault.StartsWith("[-1,-1]", StringComparison.Ordinal))
        .Select(fault => new Finding(
            fault.Contains(" lies over another") ? CheckKind.Overlaps : CheckKind.Rules, names.UsePaletteNames(fault)));

    private IEnumerable<Finding> Warnings(CandyLevelData level)
    {
        // Without any spawner the search for unfed squares is skipped, and one warning stands for
        // the whole board.
        if (!level.BaseSquares.Any(square => square.spawn))
            yield return new(CheckKind.Rules, names.Text("Check/NoSpawn"), IsWarning: true);
        else if (UnfedSquares.Find(level) is [_, ..] unfed)
            yield return new(
                CheckKind.Rules, names.Text("Check/Dry", ("squares", string.Join("  ", unfed.Select(KindNames.Of)))), IsWarning: true);

        // A step with an empty key has no bubble text to look up, and passes. Two steps with the
        // same missing key give two warnings.
        foreach (var step in level.tutorialBaseData.SelectMany(TutorialViewFactory.Create)
            .Where(step => step.bubbleTranslationKey != "" && !names.Has(step.bubbleTranslationKey)))
            yield return new(CheckKind.Rules, names.Missing(step.bubbleTranslationKey), IsWarning: true);

        // The union lists a square once even if both searches find it.
        var withoutExit = ExitPointFinderSystem.CheckForExitPointMissing(level).Union(Nooks.Find(level)).ToList();
        if (withoutExit.Count == 0) yield break;
        // The text depends on whether the level has at least one exit already or none at all.
        var key = level.BaseSquares.Any(square => square.exitPoint) ? "Check/SomeExitPointMissingLevel" : "Check/ExitPointNotFound";
        var squares = string.Join("  ", withoutExit.Select(KindNames.Of));
        yield return new(CheckKind.Exits, names.Text(key, ("squares", squares)), IsWarning: true);
    }
}
