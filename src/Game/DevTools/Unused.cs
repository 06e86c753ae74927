using System.Text.Json.Nodes;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.DevTools;

// Members that nothing calls. The rest of each class is in its own file.

public static partial class CSVParser
{
    /// <summary>Reads one record from a table with a row for each property.</summary>
    public static T DeserializeIdValue<T>(string text, int idColumn, int valueColumn, Log log) where T : new() =>
        CreateIdValue<T>(ParseCSV(text), idColumn, valueColumn, log);

    public static T CreateIdValue<T>(IReadOnlyList<string[]> rows, int idColumn, int valueColumn, Log log) where T : new()
    {
        var ids = new Dictionary<string, int>();
        for (var row = 1; row < rows.Count; row++)
        {
            var id = rows[row].ElementAtOrDefault(idColumn)?.TrimEnd(' ') ?? throw Fault(row, idColumn, "the row is too short");
            if (id != "" && !ids.TryAdd(id, row)) throw Fault(row, idColumn, $"\"{id}\" names an earlier row too");
        }
        return Create<T>(rows, name =>
        {
            if (ids.TryGetValue(name, out var row)) return (row, valueColumn);
            log.Info($"Miss {name}");
            return null;
        });
    }
}

public sealed partial record CsvParserIndexFilter
{
    public int SetIndexForScriptable() => _fillScriptableFromStart ? 0 : _startIndex;
    public int GetIndexOfScriptableList(int index) => index + SetIndexForScriptable();
}

public sealed partial class GameAutoPlayer
{
    public bool IsRunning => _routine is { IsRunning: true };
    public int GetItemIndex() => ItemIndex != 0 ? ItemIndex - 1 : app.Game.DiceFor("AutoPlay").Next(2);
}

public sealed partial class OnlyLevelAutoPlay
{
    /// <summary>Returns the records of a robot, one for each level. The file holds JSON, despite its name.</summary>
    public JsonArray GetFileData(PlayerType type) =>
        JsonNode.Parse($"[{tools.Files.Read(NameOf(type, "LevelFile.csv"))?.TrimEnd(',')}]")!.AsArray();
}

public sealed partial class RewardTable
{
    /// <summary>Sets a goal's reward, and takes its target from the table. A row without a target changes nothing.</summary>
    public void UpdateRewardScriptable(RewardList reward, int index)
    {
        if (rows[index].Target != 0) Goals[index] = new(rows[index].Target, reward);
    }
}

public sealed partial class SheetDataSo
{
    public async Task<List<string[]>> UpdateStats() => CSVParser.ParseCSV(await ReadText());
}
