namespace Dornapel.Game.Home;

/// <summary>The lines of one room, in the order in which they were written.</summary>
public sealed record DialogueDataAsset(IReadOnlyList<DialogueDataEntry> Entries)
{
    public IEnumerable<DialogueDataEntry> GetEntriesForArea(int area) => Entries.Where(line => line.Area == area);

    public IEnumerable<DialogueDataEntry> GetEntriesForTask(int task) => Entries.Where(line => line.WhenTask == task);

    public IEnumerable<DialogueDataEntry> GetEntriesForStory(string id) =>
        Entries.Where(line => line.StoryID.Equals(id, StringComparison.OrdinalIgnoreCase));

    public IEnumerable<string> GetUniqueCharacterNames() =>
        Entries.Select(line => line.CharacterName).Where(name => name.Length > 0).Distinct();
}
