using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Dornapel.Platform.Outside;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools;

/// <summary>A designer's sheet: a CSV file, or the address at which a spreadsheet publishes one. Only a file can be written.</summary>
public sealed partial class SheetDataSo(string associatedSheet, IDownloads downloads)
{
    private const double Patience = 30;

    private Uri? Address => WebAddress.Parse(associatedSheet);

    private AssetFiles Folder => new(Path.GetDirectoryName(Path.GetFullPath(associatedSheet))!);

    private string Name => Path.GetFileName(associatedSheet);

    public async Task<string> ReadText()
    {
        if (Address is not { } address) return Folder.Read(Name);
        var download = await downloads.Get(address, Patience);
        return (download.Bytes ?? throw new IOException($"{address} can't be read: {download.Fault}")).ToText();
    }

    /// <param name="startCell">As in B3.</param>
    public void WriteToSheet(IReadOnlyList<string> cells, string startCell) => Change(rows =>
    {
        if (Cell().Match(startCell) is not { Success: true, Groups: var parts }) throw new FormatException(
            $"{startCell} is no cell, as B3 is.");
        var column = parts[1].Value.Aggregate(0, (sum, letter) => sum * 26 + letter - 'A' + 1) - 1;
        var row = int.Parse(parts[2].Value, CultureInfo.InvariantCulture) - 1;
        // An empty line would be no row.
        while (rows.Count <= row) rows.Add(["", ""]);
        var old = rows[row];
        rows[row] = [.. old.Concat(Enumerable.Repeat("", column)).Take(column), .. cells, .. old.Skip(column + cells.Count)];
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
