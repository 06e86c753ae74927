using Dornapel.Platform.Online;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Data;

/// <summary>A set of named listeners. Following the same query again changes nothing, and a different query replaces the old one.</summary>
internal sealed class ListenerSet(Cloud cloud, Life life)
{
    public bool IsLoaded => listeners.Values.All(entry => entry.Listener.IsLoaded);

    private readonly Dictionary<string, (string Query, Listener Listener)> listeners = [];

    /// <param name="query">The query to follow, or null to stop the listener.</param>
    public void Follow(string name, Query? query, Action<IReadOnlyList<DocumentChange>> changed)
    {
        if (listeners.TryGetValue(name, out var old) && old.Query == query?.ToString()) return;
        if (listeners.Remove(name)) old.Listener.Dispose();
        if (query is null) return;
        var listener = cloud.Listen(query, changed, life, status =>
        {
            // A refused listener has ended. Without its entry, the next call of Follow tries again.
            if (status == CloudStatus.Refused) listeners.Remove(name);
        });
        listeners[name] = (query.ToString(), listener);
    }

    public HashSet<string> Ids() => [.. listeners.Values.SelectMany(entry => entry.Listener.Documents).Select(document => document.Id)];
}
