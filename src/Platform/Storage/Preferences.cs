namespace Dornapel.Platform.Storage;

/// <summary>
/// Stores texts by their keys, and reads them from memory. When a call that changes something returns, the operating system has the change,
/// so a program that is killed loses nothing. Shortly after, the change also survives a power cut.
/// </summary>
public sealed class Preferences : IDisposable
{
    /// <summary>Whether all changes are stored. False while the disk refuses them. Every later write tries to store them again.</summary>
    public bool IsSaved => unsaved.Count == 0;

    public bool IsEmpty => entries.Count == 0;

    /// <summary>The changes that the innermost current write has made so far.</summary>
    public IEnumerable<(string Key, string? Old, string? New)> Changes =>
        from entry in before ?? [] where entry.Value != Get(entry.Key) select (entry.Key, entry.Value, Get(entry.Key));

    /// <summary>
    /// Raised after a write that has changed something, and before the actions of <see cref="AfterWrite"/>. The listener must not write.
    /// </summary>
    public event Action? Written;

    private readonly Dictionary<string, string> entries;
    private readonly Dictionary<string, string?> unsaved = [];
    private readonly List<Action> afterwards = [];
    private readonly PreferenceFile? file;
    private readonly DataFolder? folder;

    // The value that each key of the current write had before; null outside of a write.
    private Dictionary<string, string?>? before;
    private bool isRefused;

    /// <summary>Creates preferences that exist only in memory, for tests and robots.</summary>
    public Preferences() => entries = [];

    public Preferences(DataFolder folder, string name)
    {
        this.folder = folder;
        file = PreferenceFile.Open(folder, name);
        entries = file.ReadAll();
    }

    /// <summary>
    /// Copies the preferences of a game that may be running, to show something in its language. If they can't be read, nothing changes.
    /// </summary>
    /// <param name="folder">The folder of the player's data.</param>
    public void CopyFrom(string folder, string name) => InOneWrite(() =>
    {
        foreach (var (key, value) in PreferenceFile.Peek(Path.Combine(folder, name + ".db")) ?? []) Set(key, value);
    });

    public bool Has(string key) => entries.ContainsKey(key);

    public string? Get(string key) => entries.GetValueOrDefault(key);

    public void Set(string key, string value) => Change(key, value);

    public void Delete(string key) => Change(key, null);

    public void DeleteAll(params IEnumerable<string> except) => InOneWrite(() =>
    {
        foreach (var key in entries.Keys.Except(except).ToArray()) Delete(key);
    });

    /// <summary>
    /// Calls <paramref name="change"/>, and stores all of its changes together. If it throws, none of them is stored. A write inside
    /// another becomes part of the outer write.
    /// </summary>
    public void InOneWrite(Action change)
    {
        var outer = before;
        var earlierActionCount = afterwards.Count;
        before = [];
        try
        {
            change();
        }
        catch
        {
            foreach (var (key, old) in before) Put(key, old);
            afterwards.RemoveRange(earlierActionCount, afterwards.Count - earlierActionCount);
            before = outer;
            throw;
        }

        if (outer is null)
        {
            foreach (var key in before.Keys) unsaved[key] = Get(key);
            var hasChanged = before.Count > 0;
            before = null;
            Write();
            if (hasChanged) Written?.Invoke();
            RunAfterwards();
            return;
        }
        foreach (var (key, old) in before) outer.TryAdd(key, old);
        before = outer;
    }

    /// <summary>
    /// Runs an action when the current write is stored, or at once if there is none. Use it to notify others of the changes.
    /// </summary>
    public void AfterWrite(Action run)
    {
        if (before is null) run();
        else afterwards.Add(run);
    }

    /// <summary>Flushes all changes to the disk, so that they also survive a power cut.</summary>
    public void Save()
    {
        Write();
        file?.Save();
    }

    public void Dispose()
    {
        Save();
        file?.Dispose();
    }

    private void Change(string key, string? value)
    {
        if (before is null)
        {
            InOneWrite(() => Change(key, value));
            return;
        }
        var old = Get(key);
        if (old == value) return;
        before.TryAdd(key, old);
        Put(key, value);
    }

    private void Put(string key, string? value)
    {
        if (value is null) entries.Remove(key);
        else entries[key] = value;
    }

    private void Write()
    {
        if (unsaved.Count == 0) return;
        try
        {
            file?.Write(unsaved);
            unsaved.Clear();
            isRefused = false;
        }
        catch (Exception e)
        {
            if (!isRefused) folder?.Tell(new("Your game can't be saved now. Is the disk full? Every change tries again."), e);
            isRefused = true;
        }
    }

    private void RunAfterwards()
    {
        if (afterwards.Count == 0) return;
        var actions = afterwards.ToArray();
        afterwards.Clear();
        foreach (var run in actions) run();
    }
}
