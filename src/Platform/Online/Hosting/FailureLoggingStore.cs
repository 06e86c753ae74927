/*
 * Passes calls on to another store and turns a run of failures into one logged error and, later,
 * one message of recovery. Calls that return a task go through LogFailures, and they share
 * lastFailure: null while the store counts as working, otherwise the time of the latest failure.
 * No timer runs, so recovery is noticed only when a later call succeeds.
 */
using System.Diagnostics;
using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Online;

/// <summary>Logs when the store stops working and when it works again, but not every failed call.</summary>
internal sealed class FailureLoggingStore(IDocumentStore store, Log log) : IDocumentStore
{
    public event Action<IReadOnlyList<string>?>? Changed
    {
        add => store.Changed += value;
        remove => store.Changed -= value;
    }

    /// <summary>The store counts as working again after this time without a failure.</summary>
    private static readonly TimeSpan Calm = TimeSpan.FromSeconds(1);

    private readonly Lock gate = new();
    private long? lastFailure;

    public Task<IReadOnlyList<Document>> Read(IReadOnlyCollection<string> paths, CallContext? context = null) =>
        LogFailures(store.Read(paths, context));

    public Task<IReadOnlyList<Document>> Find(Query query, CallContext? context = null) => LogFailures(store.Find(query, context));

    public Task<bool> Commit(IReadOnlyDictionary<string, long> expected, IReadOnlyList<Entry> entries) =>
        LogFailures(store.Commit(expected, entries));

    public Task Sweep(DateTime now) => LogFailures(SweepStore(now));

    public void Dispose() => store.Dispose();

    // Returns a value only because LogFailures needs one.
    private async Task<bool> SweepStore(DateTime now)
    {
        await store.Sweep(now);
        return true;
    }

    private async Task<T> LogFailures<T>(Task<T> work)
    {
        try
        {
            var result = await work;
            if (lastFailure is not null) NoteSuccess();
            return result;
        }
        catch (Exception e) when (e is not ObjectDisposedException)
        {
            // Disposal passes through unwrapped and isn't logged, and ChangeNotifier relies on
            // telling it from a StoreException.
            lock (gate)
            {
                if (lastFailure is null) log.Error($"The documents can't be reached: {e.GetBaseException().Message}");
                // Each failure restarts the calm time: after failures at 0 and 0.8 seconds, a
                // success at 1.5 logs nothing, but one at 1.9 does.
                lastFailure = Stopwatch.GetTimestamp();
            }
            throw new StoreException(e);
        }
    }

    private void NoteSuccess()
    {
        lock (gate)
        {
            // Checked again under the lock, because a parallel call may have failed or noted the
            // recovery meanwhile.
            if (lastFailure is not { } failure || Stopwatch.GetElapsedTime(failure) < Calm) return;
            lastFailure = null;
        }
        log.Info("The documents can be reached again.");
    }
}
