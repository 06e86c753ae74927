namespace Dornapel.Game.Home;

/// <summary>The lines of one room, in the order in which they were written.</summary>
public sealed record DialogueDataAsset(IReadOnlyList<DialogueDataEntry> Entries)
{
    public IEnumerable<DialogueDataEntry> GetEntriesForArea(int area) => Entries.Where(line => line.Area == area);

    public IEnumerable<DialogueDataEntry> GetEntriesForTask(int task) => Entries.Where(line => line.WhenTask == task);

    public IEnumerable<DialogueDataEntry> GetEntriesForStory(string id) =>
        Entries.Where(line => line.StoryID.Equals(id, StringComparison.OrdinalIgnoreCase));

    public IEnumerable<DialogueDataEntry> GetEntriesForCharacterType(CharType mode) => Entries.Where(line => line.CharacterType == mode);

    public IEnumerable<DialogueDataEntry> GetEntriesForCharacter(string name) =>
        Entries.Where(line => line.CharacterName.Equals(name, StringComparison.OrdinalIgnoreCase));

    public DialogueDataEntry? GetEntryByNumber(int number) => Entries.FirstOrDefault(line => line.No == number);

    public IEnumerable<string> GetUniqueCharacterNames() => SpeakersOf(Entries);

    public IEnumerable<string> GetCharactersByType(CharType mode) => SpeakersOf(GetEntriesForCharacterType(mode));

    private static IEnumerable<string> SpeakersOf(IEnumerable<DialogueDataEntry> lines) =>
        lines.Select(line => line.CharacterName).Where(name => name.Length > 0).Distinct();
}
