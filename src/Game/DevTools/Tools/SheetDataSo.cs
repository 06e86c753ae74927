using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Dornapel.Platform.Outside;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools;

/// <summary>A designer's sheet: a CSV file, or the address at which a spreadsheet publishes one. Only a file can be written.</summary>
public sealed partial class SheetDataSo(string associatedSheet, IDownloads downloads)
{
    private const double TimeoutSeconds = 30;

    private Uri? Address => WebAddress.Parse(associatedSheet);

    private AssetFiles Folder => new(Path.GetDirectoryName(Path.GetFullPath(associatedSheet))!);

    private string Name => Path.GetFileName(associatedSheet);

    public async Task<string> ReadText()
    {
        if (Address is not { } address) return Folder.Read(Name);
        var download = await downloads.Get(address, TimeoutSeconds);
        return (download.Bytes ?? throw new IOException($"{address} can't be read: {download.Fault}")).ToText();
    }

    /// <param name="startCell">The first cell to write, such as B3.</param>
    public void WriteToSheet(IReadOnlyList<string> cells, string startCell) => Change(rows =>
    {
        var cell = Cell().Match(startCell);
        if (!cell.Success) throw new FormatException($"{startCell} is not a cell such as B3.");

        // Letters count as digits do: after Z comes AA. Cells are numbered from 1, but lists from 0.
        var column = cell.Groups[1].Value.Aggregate(0, (sum, letter) => sum * 26 + letter - 'A' + 1) - 1;
        var row = int.Parse(cell.Groups[2].Value, CultureInfo.InvariantCulture) - 1;
        // New rows get two cells. A row with a single empty cell would be an empty line in the file, which is skipped when it is read.
        while (rows.Count <= row) rows.Add(["", ""]);
        var old = rows[row];
        var before = old.Concat(Enumerable.Repeat("", column)).Take(column);
        var after = old.Skip(column + cells.Count);
        rows[row] = [.. before, .. cells, .. after];
    });

    public void AppendToSheet(IReadOnlyList<string> cells) => Change(rows => rows.Add([.. cells]));

    private void Change(Action<List<string[]>> change)
    {
        if (Address is not null) throw new IOException("A sheet at an address can only be read.");
        var rows = CsvRows.Read(Folder.ReadIfThere(Name) ?? "");
        change(rows);
        Folder.Replace(Name, Encoding.UTF8.GetBytes(CsvRows.Write(rows)));
    }

    [GeneratedRegex("^([A-Z]{1,2})([1-9][0-9]{0,3})$")]
    private static partial Regex Cell();
}
