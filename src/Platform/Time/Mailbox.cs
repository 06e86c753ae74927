using System.Diagnostics;

namespace Dornapel.Platform.Time;

/// <summary>
/// Delivers results from other threads to the game's thread, when the clocks next advance and in the order of their arrival. Code that
/// runs the game faster than real time calls <see cref="Settle"/> between steps, so that no result comes late.
/// </summary>
public sealed class Mailbox
{
    /// <summary>The number of results that are expected or have arrived, but are not delivered yet.</summary>
    public int Outstanding
    {
        get
        {
            lock (letters) return expected + letters.Count;
        }
    }

    private readonly Queue<Action> letters = new();
    private int expected;

    /// <summary>Delivers an action to the game's thread. Thread-safe.</summary>
    public void Post(Action letter) => Post(letter, wasExpected: false);

    /// <summary>Calls <paramref name="then"/> on the game's thread when the task has completed or failed.</summary>
    public void When<TTask>(TTask work, Action<TTask> then) where TTask : Task
    {
        lock (letters) expected++;
        work.ContinueWith(_ => Post(() => then(work), wasExpected: true), TaskContinuationOptions.ExecuteSynchronously);
    }

    /// <summary>
    /// Returns a task that completes on the game's thread, so that the code after its <c>await</c> may touch the game. Await it only once:
    /// the runtime continues a second <c>await</c> on another thread. Use <c>SharedWork</c> if several callers wait.
    /// </summary>
    public Task<T> Answer<T>(Task<T> work)
    {
        var answer = new TaskCompletionSource<T>();
        When(work, answer.SetFromTask);
        return answer.Task;
    }

    /// <summary>Runs everything that has arrived. New results wait for the next call, so that a frame always ends.</summary>
    public void Deliver()
    {
        int count;
        lock (letters) count = letters.Count;
        for (var i = 0; i < count; i++)
        {
            var letter = Take();
            // An earlier letter may have delivered the rest itself.
            if (letter is null) return;
            letter();
        }
    }

    /// <summary>Delivers results until none is outstanding. Returns false after the time-out.</summary>
    /// <param name="maxOutstanding">The number of results that may stay outstanding.</param>
    public bool Settle(double seconds = 30, int maxOutstanding = 0)
    {
        var began = Stopwatch.GetTimestamp();
        while (true)
        {
            Deliver();
            lock (letters)
            {
                if (expected <= maxOutstanding && letters.Count == 0) return true;
                var timeLeft = TimeSpan.FromSeconds(seconds) - Stopwatch.GetElapsedTime(began);
                if (timeLeft <= TimeSpan.Zero) return false;
                if (letters.Count == 0) Monitor.Wait(letters, timeLeft);
            }
        }
    }

    private void Post(Action letter, bool wasExpected)
    {
        lock (letters)
        {
            if (wasExpected) expected--;
            letters.Enqueue(letter);
            Monitor.PulseAll(letters);
        }
    }

    private Action? Take()
    {
        lock (letters) return letters.TryDequeue(out var letter) ? letter : null;
    }
}
