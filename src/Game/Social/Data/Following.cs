using Dornapel.Platform.Online;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Data;

/// <summary>Listeners by name. Asking again for the same changes nothing, and another query takes the place of the old one.</summary>
internal sealed class Following(Cloud cloud, Life life)
{
    public bool IsLoaded => listeners.Values.All(each => each.Listener.IsLoaded);

    private readonly Dictionary<string, (string Query, Listener Listener)> listeners = [];

    /// <param name="query">Null stops it.</param>
    public void Follow(string name, Query? query, Action<IReadOnlyList<DocumentChange>> changed)
    {
        if (listeners.TryGetValue(name, out var old) && old.Query == query?.ToString()) return;
        if (listeners.Remove(name)) old.Listener.Dispose();
        if (query is null) return;
        listeners[name] = (query.ToString(), cloud.Listen(query, changed, life, status =>
        {
            if (status == CloudStatus.Refused) listeners.Remove(name);
        }));
    }

    public HashSet<string> Ids() => [.. listeners.Values.SelectMany(each => each.Listener.Documents).Select(document => document.Id)];
}
