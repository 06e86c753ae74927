using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// The encrypted store of all player data. Each type (text, whole number, number, yes or no) has its own entry under the same key.
/// Reading never fails: an unreadable entry is logged and kept, and the default is returned.
/// </summary>
public sealed class SPrefs(Preferences store, StoreKeys keys, Log log) : IDisposable
{
    /// <inheritdoc cref="Preferences.IsSaved"/>
    public bool IsSaved => store.IsSaved;

    private readonly Cryptor cryptor = new(keys.CipherKey);

    // Buttons read the same entries several times a second, and hashing and decrypting are slow.
    private readonly Dictionary<(string Salt, string Key), Entry> cache = [];

    public void SetString(string key, string value) => SecureSetString(keys.StringSalt, key, value);

    public void SetInt(string key, int value) => SecureSetString(keys.IntSalt, key, value.ToString(CultureInfo.InvariantCulture));

    public void SetFloat(string key, float value) => SecureSetString(keys.FloatSalt, key, value.ToString(CultureInfo.InvariantCulture));

    public void SetBool(string key, bool value) => SecureSetString(keys.BoolSalt, key, value ? "1" : "0");

    public string GetString(string key, string defaultValue = "") => SecureGetString(keys.StringSalt, key, defaultValue, text => text);

    public int GetInt(string key, int defaultValue = 0) => SecureGetString(keys.IntSalt, key, defaultValue, ParseInt);

    public float GetFloat(string key, float defaultValue = 0) =>
        SecureGetString(keys.FloatSalt, key, defaultValue, text => float.Parse(text, CultureInfo.InvariantCulture));

    public bool GetBool(string key, bool defaultValue = false) =>
        SecureGetString(keys.BoolSalt, key, defaultValue, text => ParseInt(text) != 0);

    public void SetRecord<T>(string key, T record) => SetString(key, JsonForms.Stored.Write(record));

    /// <summary>Reads a record that is stored as JSON. Null when there is none. An unreadable one is moved to key + ".damaged".</summary>
    /// <param name="form">Null means <see cref="JsonForms.Stored"/>.</param>
    /// <param name="fault">The text that the log shows for an unreadable record, instead of the usual one.</param>
    public T? GetRecord<T>(string key, JsonSerializerOptions? form = null, string? fault = null) where T : class
    {
        if (GetString(key) is not { Length: > 0 } text) return null;
        try
        {
            return JsonSerializer.Deserialize<T>(text, form ?? JsonForms.Stored);
        }
        catch (JsonException e)
        {
            log.Warn($"{fault ?? $"Error: in Key {key} "} {e.Message} It can't be read, and is kept as {key}.damaged.");
            InOneWrite(() =>
            {
                SetString($"{key}.damaged", text);
                DeleteKey(key);
            });
            return null;
        }
    }

    /// <summary>Whether the key has an entry of any type.</summary>
    public bool HasKey(string key) => Names(key).Any(store.Has);

    /// <summary>Returns a function that tells whether the current write has changed a key so far.</summary>
    internal Func<string, bool> ChangesNow()
    {
        var changed = store.Changes.Select(change => change.Key).ToHashSet();
        return key => changed.Count > 0 && Names(key).Any(changed.Contains);
    }

    public void DeleteKey(string key) => InOneWrite(() =>
    {
        foreach (var name in Names(key)) store.Delete(name);
    });

    /// <summary>The raw entries of some keys, for <see cref="PutBack"/>. Null stands for a missing entry.</summary>
    internal IEnumerable<(string Name, string? Entry)> Copy(IEnumerable<string> keysToCopy) =>
        keysToCopy.SelectMany(Names).Select(name => (name, store.Get(name)));

    /// <summary>Restores entries from a copy. Keys that the copy doesn't contain stay as they are.</summary>
    internal void PutBack(IEnumerable<string> keysToRestore, IReadOnlyDictionary<string, string?> copy) => InOneWrite(() =>
    {
        foreach (var name in keysToRestore.SelectMany(Names).Where(copy.ContainsKey))
        {
            if (copy[name] is { } entry) store.Set(name, entry);
            else store.Delete(name);
        }
    });

    /// <param name="exceptPlain">The names of unencrypted entries to keep.</param>
    public void DeleteAll(params IEnumerable<string> exceptPlain)
    {
        store.DeleteAll(exceptPlain);
        log.Info("All of the player's data is deleted");
    }

    /// <inheritdoc cref="Preferences.InOneWrite"/>
    public void InOneWrite(Action change) => store.InOneWrite(change);

    /// <inheritdoc cref="Preferences.AfterWrite"/>
    public void AfterWrite(Action run) => store.AfterWrite(run);

    /// <summary>Retries writes that failed because the disk was full. Returns <see cref="IsSaved"/>.</summary>
    public bool TrySave()
    {
        // Even an empty write retries the failed ones.
        InOneWrite(() => { });
        return IsSaved;
    }

    /// <inheritdoc cref="Preferences.Save"/>
    public void Save() => store.Save();

    public void Dispose() => cryptor.Dispose();

    private void SecureSetString(string salt, string key, string text) => store.Set(EntryOf(salt, key).Name, cryptor.Encrypt(text));

    private T SecureGetString<T>(string salt, string key, T defaultValue, Func<string, T> parse)
    {
        var entry = EntryOf(salt, key);
        if (store.Get(entry.Name) is not { } stored) return defaultValue;
        try
        {
            if (entry.Cached.Encrypted != stored) entry.Cached = (stored, cryptor.Decrypt(stored));
            return parse(entry.Cached.Text);
        }
        catch (Exception e) when (e is FormatException or CryptographicException or OverflowException)
        {
            if (entry.Logged != stored) log.Error($"The stored {key} can't be read. Using the default {defaultValue}: {e.Message}");
            entry.Logged = stored;
            return defaultValue;
        }
    }

    private static int ParseInt(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>The names of a key's entries in the store, one for each type.</summary>
    private IEnumerable<string> Names(string key) =>
        new[] { keys.StringSalt, keys.IntSalt, keys.FloatSalt, keys.BoolSalt }.Select(salt => EntryOf(salt, key).Name);

    private Entry EntryOf(string salt, string key)
    {
        if (cache.TryGetValue((salt, key), out var entry)) return entry;
        entry = new(Cryptor.GetSha1Hash(salt + key));
        cache[(salt, key)] = entry;
        return entry;
    }

    private sealed class Entry(string name)
    {
        public string Name => name;

        /// <summary>The encrypted text at the last read, and its decrypted form.</summary>
        public (string Encrypted, string Text) Cached { get; set; } = ("", "");

        /// <summary>The unreadable text that was last logged, so that each is logged only once.</summary>
        public string? Logged { get; set; }
    }
}
