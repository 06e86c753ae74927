using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Editor;

/// <summary>Checks the levels of the library. The current level is checked as it is in the editor, saved or not.</summary>
/// <param name="life">Its end cancels the robots that are still trying levels.</param>
public sealed class EditorAllLevelTargetCounterSystem(LevelEditorManager editor, IReadOnlyList<LibraryEntry> entries, Life life)
{
    /// <summary>The findings for every checked level, ordered by number. Faults come before warnings.</summary>
    public IReadOnlyList<(int Number, List<Finding> Findings)> Results { get; private set; } = [];

    public IEnumerable<int> FaultedLevels =>
        Results.Where(level => level.Findings is [{ IsWarning: false }, ..]).Select(level => level.Number);

    /// <summary>The number of levels without findings, except for those that robots are still trying.</summary>
    public int CountFine => Results.Count(level => level.Findings is [] && !beingTried.ContainsValue(level.Number));

    /// <summary>Whether robots are still trying some levels.</summary>
    public bool IsTrying => beingTried.Count > 0;

    private readonly Dictionary<CandyLevelData, int> beingTried = [];
    private Life? trial;

    private LibraryEntry CurrentLevel => new(editor.Address.Number, editor.Edited.Draft);

    public void CheckForAllLevels() => Check(entries.Where(entry => entry.Number != editor.Address.Number).Append(CurrentLevel));

    public void CheckOnlyGivenLevel() => Check([CurrentLevel]);

    public void Clear()
    {
        trial?.End();
        beingTried.Clear();
        Results = [];
    }

    public Finding? WorstOf(int number) => Results.FirstOrDefault(level => level.Number == number).Findings?.FirstOrDefault();

    private void Check(IEnumerable<LibraryEntry> entriesToCheck)
    {
        Clear();
        var results = entriesToCheck.OrderBy(entry => entry.Number).Select(entry => (Entry: entry, Findings: FindingsOf(entry))).ToList();
        Results = results.ConvertAll(level => (level.Entry.Number, level.Findings));

        // Only unplayable entries can lack a draft.
        foreach (var (entry, findings) in results)
            if (!findings.Exists(found => found.IsUnplayable)) beingTried.Add(entry.Draft!.Level, entry.Number);

        trial = new(life);
        LevelTrial.Start(editor, [.. beingTried.Keys], trial, (level, newFindings) =>
        {
            if (!beingTried.Remove(level, out var number) || newFindings.Count == 0) return;
            Results =
            [
                .. Results.Select(result =>
                    result.Number == number ? (number, editor.Audit.Join(result.Findings, newFindings)) : result),
            ];
        });
    }

    private List<Finding> FindingsOf(LibraryEntry entry)
    {
        if (entry.Draft is not { Level: var level }) return [new(CheckKind.Rules, entry.Fault)];
        LogFirstGoalWithTooFewItems(entry.Number, level);
        return editor.Check(level, entry.Number);
    }

    private void LogFirstGoalWithTooFewItems(int number, CandyLevelData level)
    {
        var goal = level.targetItems.Where((_, place) => EditorTargetValidationService.FindMissing(place, level) > 0).FirstOrDefault();
        if (goal is null) return;
        var count = EditorTargetCounterSystem.GetTotalTargetCount(goal.type, level);
        editor.App.Game.Log.Info($"Level {number}: FoundInSquare :{count} in Target {goal.targetItemAmount} {goal.type}");
    }
}
