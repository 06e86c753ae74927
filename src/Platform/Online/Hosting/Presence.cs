namespace Dornapel.Platform.Online;

/// <summary>
/// Knows which players are connected to any of the hosts that share a store. Each of these players has a note there, which expires unless
/// it is renewed. So the players of a server that was killed count as offline after a while.
/// </summary>
internal sealed class Presence(LocalHost host) : IDisposable
{
    private const string Root = "_online";
    private const int MaxNotesAtOnce = 200;

    private static readonly TimeSpan TimeBetweenRenewals = TimeSpan.FromMinutes(1);
    private static readonly TimeSpan Lease = 2.5 * TimeBetweenRenewals;

    private readonly Dictionary<string, int> connections = [];

    /// <summary>The players whose notes must be written or deleted.</summary>
    private readonly HashSet<string> duePlayers = [];

    private Timer? renewal;
    private Task writing = Task.CompletedTask;
    private bool isWriting;

    public void Enter(string player) => CountConnection(player, change: 1);

    public void Leave(string player) => CountConnection(player, change: -1);

    public async Task<IReadOnlyList<string>> FindOnline(IEnumerable<string> players, CallContext context)
    {
        var notes = await host.Store.Read([.. players.Distinct().Select(player => $"{Root}/{player}")], context);
        var now = host.Now().Ticks;
        return [.. notes.Where(note => note.Long("until") > now).Select(note => note.Id)];
    }

    /// <summary>Waits until the departure of the last players is stored.</summary>
    public void Dispose()
    {
        renewal?.Dispose();
        writing.Wait(TimeSpan.FromSeconds(1));
    }

    private void CountConnection(string player, int change)
    {
        lock (connections)
        {
            var before = connections.GetValueOrDefault(player);
            var after = before + change;
            if (after == 0) connections.Remove(player);
            else connections[player] = after;
            // The player was online, and still is.
            if (before != 0 && after != 0) return;

            duePlayers.Add(player);
            renewal ??= new(_ => Renew(), null, TimeBetweenRenewals, TimeBetweenRenewals);
            if (isWriting) return;
            isWriting = true;
        }
        writing = Write();
    }

    private void Renew()
    {
        lock (connections)
        {
            duePlayers.UnionWith(connections.Keys);
            if (isWriting || duePlayers.Count == 0) return;
            isWriting = true;
        }
        writing = Write();
    }

    private async Task Write()
    {
        var notes = TakeDueNotes();
        while (notes.Count > 0)
        {
            try
            {
                await host.Store.Commit(expected: new Dictionary<string, long>(), notes);
            }
            catch (Exception e)
            {
                host.Log.Debug($"The list of online players is stored with the next renewal: {e.Message}");
            }
            notes = TakeDueNotes();
        }
    }

    private List<Entry> TakeDueNotes()
    {
        var until = host.Now() + Lease;
        var body = new Fields { ["until"] = until.Ticks }.ToJson();
        var version = TimeProvider.System.GetUtcNow().UtcTicks;
        lock (connections)
        {
            var players = duePlayers.Take(MaxNotesAtOnce).ToList();
            duePlayers.ExceptWith(players);
            // Write ends when it gets no notes.
            isWriting = players.Count > 0;
            return players.ConvertAll(NoteOf);
        }

        Entry NoteOf(string player)
        {
            var path = $"{Root}/{player}";
            return connections.ContainsKey(player) ? new(path, new(path, version, body), until) : new(path, Document: null);
        }
    }
}
