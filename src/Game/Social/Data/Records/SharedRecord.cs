using System.Reflection;
using System.Text.Json.Serialization;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// A flat document in the cloud, as an object that screens can show and change. It remembers the last values from the cloud. So it writes
/// only the fields that were changed here, and doesn't undo changes by others. The properties, in their order, are the fields.
/// </summary>
public abstract class SharedRecord<T> where T : SharedRecord<T>
{
    /// <summary>The fields of the document. The first one is its id.</summary>
    private static readonly IReadOnlyList<(string Key, PropertyInfo Property)> Properties =
    [
        .. typeof(T).GetProperties().Where(property => property.CanWrite).OrderBy(property => property.MetadataToken)
            .Select(property => (property.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name ?? property.Name, property)),
    ];

    /// <summary>The id of the record's document.</summary>
    internal abstract string Id { get; }

    private Fields? stored;
    private long version = -1;

    public Fields ToDictionary()
    {
        var fields = new Fields();
        fields.EnsureCapacity(Properties.Count);
        foreach (var (key, property) in Properties) fields[key] = property.GetValue(this);
        return fields;
    }

    /// <summary>The text for the log, with the names that the code uses for the fields.</summary>
    public override string ToString() =>
        new Fields(Properties.Select(field => KeyValuePair.Create(field.Property.Name, field.Property.GetValue(this)))).ToJson().ToString();

    /// <summary>The last value of a field from the cloud. Null before the cloud has sent one.</summary>
    internal object? Known(string key) => stored?.GetValueOrDefault(key);

    internal bool HasChanges => ChangedKeys().Count > 0;

    /// <summary>A copy of the record without unwritten changes.</summary>
    internal T WithoutChanges()
    {
        var copy = (T)MemberwiseClone();
        foreach (var (key, value) in stored ?? []) copy.Put(key, value);
        return copy;
    }

    /// <summary>Whether the document is newer than this record. A late answer may be older.</summary>
    internal bool IsBehind(Document document) => document.Version > version;

    /// <summary>Copies the document's values, except for fields with unwritten changes. Unreadable fields become empty.</summary>
    internal void Take(Document document)
    {
        if (!IsBehind(document)) return;
        version = document.Version;
        var ownValues = ToDictionary();
        var oldStored = stored;
        var isFirstDocument = stored is null;
        var unwrittenKeys = isFirstDocument ? [] : ChangedKeys(ownValues);
        foreach (var (key, property) in Properties)
        {
            var isId = key == Properties[0].Key;
            property.SetValue(this, isId ? document.Id : Read(document, key, typeExample: ownValues[key]));
        }
        stored = ToDictionary();
        foreach (var key in unwrittenKeys)
        {
            if (!IsCounter(key))
            {
                Put(key, ownValues[key]);
                continue;
            }
            // What was counted here is added to what others have counted.
            var countedHere = (int)ownValues[key]! - (int)oldStored![key]!;
            Put(key, (int)stored[key]! + countedHere);
        }
    }

    /// <summary>Writes the fields that were changed on this device. Changes that the cloud refuses are undone.</summary>
    internal async Task<bool> WriteChanges(Cloud cloud, string path)
    {
        var keys = ChangedKeys();
        var ownValues = ToDictionary();
        var oldStored = stored;
        var fields = new Fields();
        foreach (var key in keys)
        {
            var isIncrement = oldStored is not null && IsCounter(key);
            fields[key] = isIncrement ? Fields.Increment((int)ownValues[key]! - (int)oldStored![key]!) : ownValues[key];
        }
        // Until the answer comes, the changes count as written, so they aren't sent twice.
        stored = ToDictionary();
        var status = await cloud.Update(path, fields);
        if (status == CloudStatus.Done) return true;
        if (oldStored is null) return false;

        // Skips fields that the cloud has sent again in the meantime.
        foreach (var key in keys.Where(key => Equals(stored[key], ownValues[key])))
        {
            // An increment is always undone, because sending it again could count it twice.
            if (IsCounter(key) || status is CloudStatus.Refused or CloudStatus.Missing) Put(key, oldStored[key]);
            // A change that wasn't undone now counts as unwritten again.
            stored[key] = oldStored[key];
        }
        return false;
    }

    /// <summary>
    /// Writes the changes of a record that was read in this transaction. Nobody else can count meanwhile, so no increments are needed.
    /// </summary>
    internal void WriteChanges(Transaction change, string path)
    {
        var fields = new Fields();
        var values = ToDictionary();
        foreach (var key in ChangedKeys()) fields[key] = values[key];
        change.Update(path, fields);
    }

    /// <summary>Whether several players may change the field at the same time. If so, its changes are written as increments.</summary>
    private protected abstract bool IsCounter(string key);

    private List<string> ChangedKeys() => ChangedKeys(ToDictionary());

    private List<string> ChangedKeys(Fields values) =>
        [.. values.Where(field => stored is null || !Equals(stored[field.Key], field.Value)).Select(field => field.Key)];

    private void Put(string key, object? value) => Properties.First(field => field.Key == key).Property.SetValue(this, value);

    private static object Read(Document document, string key, object? typeExample) => typeExample switch
    {
        int => document.Int(key),
        long => document.Long(key),
        bool => document.Flag(key),
        _ => document.Text(key),
    };
}
