namespace Dornapel.Game.Foundation;

/// <summary>A table with two keys: <c>table[first][second]</c>.</summary>
public sealed class MultiKeyDictionary<T, T1, T2> : Dictionary<T, Dictionary<T1, T2>> where T : notnull where T1 : notnull
{
    /// <summary>The row of a key. A missing row is added, empty.</summary>
    public new Dictionary<T1, T2> this[T key]
    {
        get
        {
            if (!TryGetValue(key, out var row))
            {
                row = [];
                Add(key, row);
            }
            return row;
        }
    }

    public bool ContainsKey(T key1, T1 key2) => TryGetValue(key1, out var row) && row.ContainsKey(key2);
}
