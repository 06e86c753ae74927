namespace Dornapel.Game.DevTools;

/// <summary>Selects rows of a table. Row 0 is the first below the header.</summary>
/// <param name="_fillScriptableFromStart">Whether the selected rows fill a list from its start, instead of keeping their indexes.</param>
public sealed partial record CsvParserIndexFilter(
    bool _filterIndexFromSheet = false, bool _fillScriptableFromStart = true, int _startIndex = 0, int _endIndex = 0)
{
    /// <summary>Returns the index of the first selected row, and the index after the last.</summary>
    public (int Start, int End) SetIndexesForSheet(int count) =>
        _filterIndexFromSheet ? (_startIndex, Math.Min(_endIndex, count)) : (0, count);

    public IEnumerable<T> Take<T>(IReadOnlyList<T> rows)
    {
        var (start, end) = SetIndexesForSheet(rows.Count);
        return rows.Take(end).Skip(start);
    }
}
