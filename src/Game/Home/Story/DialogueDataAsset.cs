/*
 * Filters a story's lines by area or by task. The queries are lazy and keep the order of the
 * entries; sorting by No is left to DialogueManager.
 */
namespace Dornapel.Game.Home;

/// <summary>The lines of a <c>story.json</c>, in the order of the file.</summary>
public sealed partial record DialogueDataAsset(IReadOnlyList<DialogueDataEntry> Entries)
{
    public IEnumerable<DialogueDataEntry> GetEntriesForArea(int area) => Entries.Where(line => line.Area == area);

    public IEnumerable<DialogueDataEntry> GetEntriesForTask(int task) => Entries.Where(line => line.WhenTask == task);

    public IEnumerable<string> GetUniqueCharacterNames() => SpeakersOf(Entries);

    /// <summary>
    /// Lines without a speaker are left out: "Baker", "", "Baker" gives one name.
    /// </summary>
    private static IEnumerable<string> SpeakersOf(IEnumerable<DialogueDataEntry> lines) =>
        lines.Select(line => line.CharacterName).Where(name => name.Length > 0).Distinct();
}
