/*
 * Counts each player's live links in memory and goes to the store only when the first link comes
 * or the last one goes. A note holds the time until which it counts; a timer renews the notes, and
 * Among leaves out those that have run out. Changes gather in due, which a single Write loop
 * empties in batches. The lock on links guards links, due and isWriting.
 */
namespace Dornapel.Platform.Online;

/// <summary>
/// Who has a live link to any keeper over the same store. Each has a note there that must be renewed: so those whose keeper was killed
/// are soon gone as well.
/// </summary>
internal sealed class Presence(Keeper keeper) : IDisposable
{
    private const string Root = "_online";
    private const int MostAtOnce = 200;

    private static readonly TimeSpan TimeBetweenRenewals = TimeSpan.FromMinutes(1);
    /// <summary>
    /// A note written at 0:00 runs out at 2:30, after the renewals at 1:00 and 2:00, so one that
    /// fails is made good by the next.
    /// </summary>
    private static readonly TimeSpan Lease = 2.5 * TimeBetweenRenewals;

    private readonly Dictionary<string, int> links = [];
    private readonly HashSet<string> due = [];
    private Timer? renewal;
    private Task writing = Task.CompletedTask;
    private bool isWriting;

    public void Enter(string player) => Count(player, 1);

    public void Leave(string player) => Count(player, -1);

    public async Task<IReadOnlyList<string>> Among(IEnumerable<string> players, Errand errand)
    {
        var notes = await keeper.Store.Read([.. players.Distinct().Select(player => $"{Root}/{player}")], errand);
        var now = keeper.Now().Ticks;
        return [.. notes.Where(note => note.Long("until") > now).Select(note => note.Id)];
    }

    /// <summary>Lets the last who have left be noted.</summary>
    public void Dispose()
    {
        renewal?.Dispose();
        writing.Wait(TimeSpan.FromSeconds(1));
    }

    private void Count(string player, int step)
    {
        lock (links)
        {
            var count = links[player] = links.GetValueOrDefault(player) + step;
            if (count == 0) links.Remove(player);
            // Only the steps from 0 to 1 and from 1 to 0 go on; a second link changes nothing for
            // others.
            if (count - step != 0 && count != 0) return;
            due.Add(player);
            renewal ??= new(_ => Renew(), null, TimeBetweenRenewals, TimeBetweenRenewals);
            // The running loop will find the player in due: Next clears the flag under this same
            // lock, and only when due is empty.
            if (isWriting) return;
            isWriting = true;
        }
        writing = Write();
    }

    private void Renew()
    {
        lock (links)
        {
            due.UnionWith(links.Keys);
            if (isWriting || due.Count == 0) return;
            isWriting = true;
        }
        writing = Write();
    }

    private async Task Write()
    {
        while (Next() is [_, ..] notes)
        {
            try
            {
                await keeper.Store.Commit(new Dictionary<string, long>(), notes);
            }
            catch (Exception e)
            {
                // Next has already taken these from due. Renew puts back those who still have
                // links; the note of one who has left runs out by itself.
                keeper.Log.Debug($"Who is online waits for the next round: {e.Message}");
            }
        }
    }

    private List<Entry> Next()
    {
        var until = keeper.Now() + Lease;
        var body = new Fields { ["until"] = until.Ticks }.ToJson();
        var version = TimeProvider.System.GetUtcNow().UtcTicks;
        lock (links)
        {
            var some = due.Take(MostAtOnce).ToList();
            due.ExceptWith(some);
            isWriting = some.Count > 0;
            return some.ConvertAll(player => $"{Root}/{player}" is var path && links.ContainsKey(player)
                ? new Entry(path, new(path, version, body), until) : new Entry(path, null));
        }
    }
}
