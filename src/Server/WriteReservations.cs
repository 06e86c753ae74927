using System.Diagnostics;

namespace Dornapel.Server;

/// <summary>
/// A player whose writes keep failing, because others keep changing the same document, gets a reservation: for a moment, the others' writes
/// of it wait. Reservations are granted in the order of the requests, even if several servers share the documents.
/// </summary>
internal sealed class WriteReservations
{
    /// <summary>Enough time to read and to write again over a slow connection.</summary>
    private static readonly TimeSpan MaxDuration = TimeSpan.FromSeconds(2);

    /// <summary>
    /// The wait before a player's next reservation, as a multiple of the last one's length. So causing conflicts on purpose gains little.
    /// </summary>
    private const double PauseFactor = 3;

    /// <summary>
    /// The number of writes by others that each reservation lets through. So players with a single write hardly ever have to wait.
    /// </summary>
    private const int FreeWrites = 2;

    private const int MaxDocuments = 5;

    // The servers send each other notes by deleting documents that don't exist: this stores nothing, but notifies all servers. Only the
    // path of a note begins with one of these characters.
    private const char Requested = '+';
    private const char Finished = '-';

    private readonly IDocumentStore store;

    /// <summary>The reservations by document: the current one, and those that follow.</summary>
    private readonly Dictionary<string, List<Reservation>> queues = [];

    /// <summary>For each player, the number of reservations that they wait for, have, or had too recently to get another.</summary>
    private readonly Dictionary<string, int> reservationCounts = [];

    public WriteReservations(IDocumentStore store)
    {
        this.store = store;
        store.Changed += paths =>
        {
            foreach (var path in paths ?? []) HandleNote(path);
        };
    }

    /// <summary>Completes when the player may write these documents: at once, unless somebody else has reserved one.</summary>
    public Task Wait(string player, IReadOnlyCollection<string> paths)
    {
        lock (queues)
        {
            if (queues.Count == 0 || paths.Count == 0) return Task.CompletedTask;
            var blocking = new List<Task>();
            foreach (var path in paths.Distinct())
            {
                var reservation = queues.GetValueOrDefault(path)?[0];
                if (reservation is null || reservation.Player == player) continue;
                if (!reservation.UseFreeWrite()) blocking.Add(reservation.Ended.Task);
            }
            return Task.WhenAll(blocking);
        }
    }

    /// <param name="changed">The documents that others changed before the player could write them.</param>
    public void Request(string player, IEnumerable<string> changed)
    {
        lock (queues)
        {
            if (reservationCounts.ContainsKey(player)) return;
        }
        _ = Notify(Requested, player, changed.Take(MaxDocuments));
    }

    /// <summary>Ends the player's reservations of these documents after a successful write.</summary>
    public void Finish(string player, IEnumerable<string> paths)
    {
        List<string> reserved;
        lock (queues)
        {
            if (!reservationCounts.ContainsKey(player)) return;
            reserved = [.. paths.Distinct().Where(path => queues.GetValueOrDefault(path)?.Exists(each => each.Player == player) == true)];
        }
        _ = Notify(Finished, player, reserved);
    }

    private async Task Notify(char kind, string player, IEnumerable<string> paths)
    {
        Entry[] notes = [.. paths.Select(path => new Entry($"{kind}{player}/{path}", Document: null))];
        try
        {
            if (notes.Length > 0) await store.Commit(expected: new Dictionary<string, long>(), notes);
        }
        catch (Exception)
        {
            // If the request is lost, there is no reservation. If the note of its end is lost, the reservation ends by its time-out.
        }
    }

    private void HandleNote(string note)
    {
        if (note[0] is not (Requested or Finished)) return;
        var player = note[1..note.IndexOf('/')];
        var path = note[(note.IndexOf('/') + 1)..];
        lock (queues)
        {
            var queue = queues.GetValueOrDefault(path);
            var reservation = queue?.Find(each => each.Player == player);
            if (note[0] == Finished)
            {
                reservation?.Finished.TrySetResult();
                return;
            }
            if (reservation is not null) return;
            if (queue is null)
            {
                queue = [];
                queues[path] = queue;
            }
            var previous = queue.LastOrDefault()?.Ended.Task ?? Task.CompletedTask;
            reservation = new(player);
            queue.Add(reservation);
            reservationCounts[player] = reservationCounts.GetValueOrDefault(player) + 1;
            _ = Run(path, queue, reservation, previous);
        }
    }

    private async Task Run(string path, List<Reservation> queue, Reservation reservation, Task previous)
    {
        await previous;
        var began = Stopwatch.GetTimestamp();
        await Task.WhenAny(reservation.Finished.Task, Task.Delay(MaxDuration, TimeProvider.System));
        lock (queues)
        {
            queue.Remove(reservation);
            if (queue.Count == 0) queues.Remove(path);
        }
        reservation.Ended.SetResult();
        await Task.Delay(PauseFactor * Stopwatch.GetElapsedTime(began), TimeProvider.System);
        lock (queues)
        {
            reservationCounts[reservation.Player]--;
            if (reservationCounts[reservation.Player] == 0) reservationCounts.Remove(reservation.Player);
        }
    }

    private sealed class Reservation(string player)
    {
        public string Player => player;

        /// <summary>Completes when the player's write has succeeded.</summary>
        public TaskCompletionSource Finished { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        /// <summary>Completes when others may write again, after success or the time-out.</summary>
        public TaskCompletionSource Ended { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        private int freeWrites = FreeWrites;

        public bool UseFreeWrite()
        {
            if (freeWrites == 0) return false;
            freeWrites--;
            return true;
        }
    }
}
