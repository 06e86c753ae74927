using System.Text.Json;
using System.Text.Json.Nodes;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.DevTools;

/// <summary>Goals with their rewards, from a designer's table with a column "Target" and one for each kind of reward.</summary>
public sealed partial class RewardTable(RewardDataReader[] rows)
{
    public List<Goal> Goals { get; } = [.. rows.Select(row => new Goal(row.Target, row.Rewards))];

    public sealed record Goal(int targetAmount, RewardList reward);

    /// <param name="text">A table, or its rows as JSON.</param>
    public static RewardTable Read(string text)
    {
        if (text.TrimStart().StartsWith('[')) return new(RewardDataReader.FromJson(text));
        var table = CSVParser.ParseCSV(text);
        CSVParser.ExpectOnly(table, [nameof(RewardDataReader.Target), .. RewardDataReader.Columns.Select(column => column.Column)]);
        return new([.. table.Index().Skip(1).Select(row => ReadRow(table[0], row.Item, row.Index + 1))]);
    }

    /// <summary>Adds a reward to every goal.</summary>
    public void AddIntoData(RewardTypes type, int amount)
    {
        for (var i = 0; i < Goals.Count; i++) Goals[i] = Goals[i] with { reward = [.. Goals[i].reward, new(type, amount)] };
    }

    private static RewardDataReader ReadRow(string[] header, string[] cells, int number)
    {
        var row = new JsonObject();
        for (var column = 0; column < Math.Min(header.Length, cells.Length); column++)
        {
            var textWithoutSpaces = CSVParser.GetWhiteSpaceRemovalRegex(cells[column]);
            row[header[column]] = textWithoutSpaces;
            // Reads the row again after each cell, to find out which cell is wrong.
            try
            {
                RewardDataReader.FromJson($"[{row}]");
            }
            catch (JsonException)
            {
                throw new FormatException($"Row {number}, column {column + 1}: \"{cells[column]}\" is not a whole number.");
            }
        }
        return RewardDataReader.FromJson($"[{row}]")[0];
    }
}
