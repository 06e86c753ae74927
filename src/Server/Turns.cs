using System.Diagnostics;

namespace Dornapel.Server;

/// <summary>
/// Whoever has been refused again, because others keep changing a document, has a turn at it: for a moment the others' writes of it wait.
/// Turns at a document go round in the order in which they were asked for, at all servers over the same documents.
/// </summary>
internal sealed class Turns
{
    /// <summary>So long a turn lasts at most: enough to read and to write again over a slow line.</summary>
    private static readonly TimeSpan Longest = TimeSpan.FromSeconds(2);

    /// <summary>
    /// So many times as long as his turn was, a player gets no other. Somebody who is refused on purpose so has little of it.
    /// </summary>
    private const double Rest = 3;

    /// <summary>So many writes of others don't wait: who has only one to make hardly ever notices that somebody has a turn.</summary>
    private const int FreeWrites = 2;

    private const int MostDocuments = 5;

    // No document has such a path. That it is gone is told to all servers, and nothing is stored.
    private const char Beginning = '+';
    private const char End = '-';

    private readonly IDocumentStore store;

    /// <summary>By document: who has the turn, and who comes after him.</summary>
    private readonly Dictionary<string, List<Turn>> lines = [];

    /// <summary>How many turns a player waits for, has, or rests from.</summary>
    private readonly Dictionary<string, int> counts = [];

    public Turns(IDocumentStore store)
    {
        this.store = store;
        store.Changed += paths =>
        {
            foreach (var path in paths ?? []) Hear(path);
        };
    }

    /// <summary>Ends when the player may write these documents: at once, unless somebody else has a turn at one.</summary>
    public Task Wait(string player, IReadOnlyCollection<string> paths)
    {
        lock (lines)
        {
            if (lines.Count == 0 || paths.Count == 0) return Task.CompletedTask;
            var turns = paths.Distinct().Select(path => lines.GetValueOrDefault(path)?[0]).OfType<Turn>();
            return Task.WhenAll(turns.Where(turn => turn.Player != player && !turn.LetsPass()).Select(turn => turn.Over.Task).ToList());
        }
    }

    /// <param name="moved">What others have changed before the player could.</param>
    public void Ask(string player, IEnumerable<string> moved)
    {
        lock (lines)
        {
            if (counts.ContainsKey(player)) return;
        }
        _ = Tell(Beginning, player, moved.Take(MostDocuments));
    }

    /// <summary>The player has written these documents, so his turn is over.</summary>
    public void Finish(string player, IEnumerable<string> paths)
    {
        List<string> his;
        lock (lines)
        {
            if (!counts.ContainsKey(player)) return;
            his = [.. paths.Distinct().Where(path => lines.GetValueOrDefault(path)?.Exists(turn => turn.Player == player) == true)];
        }
        _ = Tell(End, player, his);
    }

    private async Task Tell(char what, string player, IEnumerable<string> paths)
    {
        Entry[] notes = [.. paths.Select(path => new Entry($"{what}{player}/{path}", null))];
        try
        {
            if (notes.Length > 0) await store.Commit(new Dictionary<string, long>(), notes);
        }
        catch (Exception)
        {
            // Then he has no turn, or it ends by itself.
        }
    }

    private void Hear(string note)
    {
        if (note[0] is not (Beginning or End)) return;
        var player = note[1..note.IndexOf('/')];
        var path = note[(note.IndexOf('/') + 1)..];
        lock (lines)
        {
            var line = lines.GetValueOrDefault(path);
            var turn = line?.Find(each => each.Player == player);
            if (note[0] == End) turn?.Used.TrySetResult();
            else if (turn is null)
            {
                if (line is null) lines[path] = line = [];
                var before = line.LastOrDefault()?.Over.Task ?? Task.CompletedTask;
                line.Add(turn = new(player));
                counts[player] = counts.GetValueOrDefault(player) + 1;
                _ = Keep(path, line, turn, before);
            }
        }
    }

    private async Task Keep(string path, List<Turn> line, Turn turn, Task before)
    {
        await before;
        var began = Stopwatch.GetTimestamp();
        await Task.WhenAny(turn.Used.Task, Task.Delay(Longest, TimeProvider.System));
        lock (lines)
        {
            line.Remove(turn);
            if (line.Count == 0) lines.Remove(path);
        }
        turn.Over.SetResult();
        await Task.Delay(Rest * Stopwatch.GetElapsedTime(began), TimeProvider.System);
        lock (lines)
        {
            if (--counts[turn.Player] == 0) counts.Remove(turn.Player);
        }
    }

    private sealed class Turn(string player)
    {
        public string Player => player;

        public TaskCompletionSource Used { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public TaskCompletionSource Over { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        private int freeWrites = FreeWrites;

        public bool LetsPass() => freeWrites-- > 0;
    }
}
