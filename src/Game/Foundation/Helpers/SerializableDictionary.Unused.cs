using Dornapel.Platform.Logging;

namespace Dornapel.Game.Foundation;

/// <summary>A dictionary that is stored as two lists, its keys and its values, so that the keys needn't be strings.</summary>
public sealed class SerializableDictionary<TKey, TValue> : Dictionary<TKey, TValue> where TKey : notnull
{
    public TKey?[]? m_keys { get; set; }

    public TValue[]? m_values { get; set; }

    /// <summary>
    /// Whether somebody is editing the lists by hand. Until that is over, the dictionary and the lists don't change each other.
    /// </summary>
    public bool IsEditMode { get; set; }

    public SerializableDictionary()
    {
    }

    public SerializableDictionary(IEnumerable<KeyValuePair<TKey, TValue>> source) => CopyFrom(source);

    public void CopyFrom(IEnumerable<KeyValuePair<TKey, TValue>> source)
    {
        var pairs = source.ToList();
        Clear();
        foreach (var (key, value) in pairs) this[key] = value;
    }

    public void OnBeforeSerialize()
    {
        if (!IsEditMode)
        {
            m_keys = [.. Keys];
            m_values = [.. Values];
        }
    }

    /// <summary>Ignores lists of different lengths.</summary>
    public void OnAfterDeserialize(Log log)
    {
        if (IsEditMode || m_keys is null || m_values?.Length != m_keys.Length) return;
        Clear();
        foreach (var (key, value) in m_keys.Zip(m_values))
        {
            if (key is null) log.Error("Serializable Dictionary missing item!");
            else this[key] = value;
        }
        m_keys = null;
        m_values = null;
    }
}
