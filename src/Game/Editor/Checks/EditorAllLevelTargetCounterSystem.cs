using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Editor;

/// <summary>Checks the levels of the library. The level at hand counts as it stands, saved or not. Each check begins afresh.</summary>
public sealed class EditorAllLevelTargetCounterSystem(LevelEditorManager editor, IReadOnlyList<LibraryEntry> entries)
{
    /// <summary>Of every level that was checked, by their numbers.</summary>
    public IReadOnlyList<(int Number, List<Finding> Findings)> Results { get; private set; } = [];

    public IEnumerable<int> FaultedLevels =>
        Results.Where(level => level.Findings is [{ IsWarning: false }, ..]).Select(level => level.Number);

    private LibraryEntry AtHand => new(editor.Address.Number, editor.Edited.Draft);

    public void CheckForAllLevels() => Check(entries.Where(entry => entry.Number != editor.Address.Number).Append(AtHand));

    public void CheckOnlyGivenLevel() => Check([AtHand]);

    public void Clear() => Results = [];

    public Finding? WorstOf(int number) => Results.FirstOrDefault(level => level.Number == number).Findings?.FirstOrDefault();

    private void Check(IEnumerable<LibraryEntry> some) =>
        Results = [.. some.OrderBy(entry => entry.Number).Select(entry => (entry.Number, FindingsOf(entry)))];

    private List<Finding> FindingsOf(LibraryEntry entry)
    {
        if (entry.Draft is not { Level: var level }) return [new(CheckKind.Rules, entry.Fault)];
        LogFirstShortGoal(entry.Number, level);
        return editor.Audit.Check(level);
    }

    private void LogFirstShortGoal(int number, CandyLevelData level)
    {
        if (level.targetItems.Where((_, place) => EditorTargetValidationService.FindMissing(place, level) > 0).FirstOrDefault()
            is not { } goal) return;
        var count = EditorTargetCounterSystem.GetTotalTargetCount(goal.type, level);
        editor.App.Game.Log.Info($"Level {number}: FoundInSquare :{count} in Target {goal.targetItemAmount} {goal.type}");
    }
}
