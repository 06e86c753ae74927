namespace Dornapel.Game.DevTools;

/// <summary>Selects rows of a table, and their places in the list that they fill. Rows count from 0, without the header.</summary>
public sealed partial record CsvParserIndexFilter(
    bool _filterIndexFromSheet = false, bool _fillScriptableFromStart = true, int _startIndex = 0, int _endIndex = 0)
{
    public (int Start, int End) SetIndexesForSheet(int count) =>
        _filterIndexFromSheet ? (_startIndex, Math.Min(_endIndex, count)) : (0, count);

    public IEnumerable<T> Take<T>(IReadOnlyList<T> rows)
    {
        var (start, end) = SetIndexesForSheet(rows.Count);
        return rows.Take(end).Skip(start);
    }
}
