using System.Text.Json;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Editor;

/// <summary>The designers' list of levels: a record for each that has an owner, a group or a type. The game does not read it.</summary>
internal sealed class LevelList
{
    public const string FileName = "LevelList.json";

    public List<LevelRecord> levels { get; set; } = [];

    /// <returns>An empty list if there is no text, and null if the text can't be read.</returns>
    public static LevelList? Read(string? text)
    {
        try
        {
            var list = text is null ? new() : JsonSerializer.Deserialize<LevelList>(text);
            var isValid = list?.levels is { } records && !records.Contains(null!);
            return isValid ? list : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public Listing ListingOf(int number) => levels.Find(record => record.levelNo == number) is { } found
        ? new(found.owner ?? "", found.group ?? "", found.type.ToEnum(CandyLevelTypeEnum.MainUser)) { Id = found.id }
        : new();

    /// <summary>A level that is new to the list gets the next id.</summary>
    /// <returns>False when the level's entry is the same as before.</returns>
    public bool SaveOrUpdate(int number, Listing listing)
    {
        var before = ListingOf(number);
        var now = listing with { Group = listing.Group.Trim(), Id = before.Id };
        if (now == before) return false;

        var id = before.Id > 0 ? before.Id : levels.Select(record => record.id).DefaultIfEmpty().Max() + 1;
        var record = levels.Find(record => record.levelNo == number) ?? new() { levelNo = number };
        record.id = id;
        record.owner = now.Owner;
        record.group = now.Group;
        record.type = $"{now.Type}";

        // Without Distinct, a record that was already in the list would be in it twice.
        levels = [.. levels.Append(record).Distinct().OrderBy(other => other.levelNo)];
        return true;
    }
}
