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
    private static readonly IReadOnlyList<(string Key, PropertyInfo Property)> Form =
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
        fields.EnsureCapacity(Form.Count);
        foreach (var (key, property) in Form) fields[key] = property.GetValue(this);
        return fields;
    }

    /// <summary>The text for the log, with the names that the code uses for the fields.</summary>
    public override string ToString() =>
        new Fields(Form.Select(field => KeyValuePair.Create(field.Property.Name, field.Property.GetValue(this)))).ToJson().ToString();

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
        var mine = ToDictionary();
        var old = stored;
        var waiting = stored is null ? [] : ChangedKeys(mine);
        foreach (var (key, property) in Form) property.SetValue(this, key == Form[0].Key ? document.Id : Read(document, key, mine[key]));
        stored = ToDictionary();
        foreach (var key in waiting) Put(key, IsCounter(key) ? (int)stored[key]! + (int)mine[key]! - (int)old![key]! : mine[key]);
    }

    /// <summary>Writes the fields that were changed on this device. Changes that the cloud refuses are undone.</summary>
    internal async Task<bool> WriteChanges(Cloud cloud, string path)
    {
        var keys = ChangedKeys();
        var mine = ToDictionary();
        var old = stored;
        var fields = new Fields();
        foreach (var key in keys) fields[key] = old is not null && IsCounter(key) ? Fields.Increment(Step(key)) : mine[key];
        stored = ToDictionary();
        var status = await cloud.Update(path, fields);
        if (status == CloudStatus.Done || old is null) return status == CloudStatus.Done;
        foreach (var key in keys.Where(key => Equals(stored[key], mine[key])))
        {
            // An increment is never sent again, because the first one may have been counted.
            if (IsCounter(key) || status is CloudStatus.Refused or CloudStatus.Missing) Put(key, old[key]);
            stored[key] = old[key];
        }
        return false;

        int Step(string key) => (int)mine[key]! - (int)old[key]!;
    }

    /// <summary>Writes the changes of a record that was read in this transaction, where nobody else can be counting.</summary>
    internal void WriteChanges(Transaction change, string path)
    {
        var fields = new Fields();
        var mine = ToDictionary();
        foreach (var key in ChangedKeys()) fields[key] = mine[key];
        change.Update(path, fields);
    }

    /// <summary>Whether several players may change the field at the same time. If so, its changes are written as increments.</summary>
    private protected abstract bool IsCounter(string key);

    private List<string> ChangedKeys(Fields? mine = null) =>
        [.. (mine ?? ToDictionary()).Where(field => stored is null || !Equals(stored[field.Key], field.Value)).Select(field => field.Key)];

    private void Put(string key, object? value) => Form.First(field => field.Key == key).Property.SetValue(this, value);

    private static object Read(Document document, string key, object? like) => like switch
    {
        int => document.Int(key),
        long => document.Long(key),
        bool => document.Flag(key),
        _ => document.Text(key),
    };
}
