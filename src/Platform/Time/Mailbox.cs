using System.Diagnostics;

namespace Dornapel.Platform.Time;

/// <summary>
/// The way from other threads back to the game's own. What is posted runs when the clocks next advance, in the order of its
/// arrival. Whoever runs the game faster than life calls <see cref="Settle"/> between steps, so that no answer comes late.
/// </summary>
public sealed class Mailbox
{
    /// <summary>Answers that are expected or have arrived, and have not been delivered yet.</summary>
    public int Outstanding
    {
        get
        {
            lock (letters) return expected + letters.Count;
        }
    }

    private readonly Queue<Action> letters = new();
    private int expected;

    /// <summary>From any thread.</summary>
    public void Post(Action letter) => Post(letter, wasExpected: false);

    /// <summary>Hands <paramref name="work"/> to <paramref name="then"/> on the game's thread once it has ended, well or badly.</summary>
    public void When<TTask>(TTask work, Action<TTask> then) where TTask : Task
    {
        lock (letters) expected++;
        work.ContinueWith(_ => Post(() => then(work), wasExpected: true), TaskContinuationOptions.ExecuteSynchronously);
    }

    /// <summary>
    /// The same answer, on the game's thread: the code after its <c>await</c> may touch the game. Await it in one place only;
    /// the runtime sends a second one to another thread. What several wait for is a <c>SharedWork</c>.
    /// </summary>
    public Task<T> Answer<T>(Task<T> work)
    {
        var answer = new TaskCompletionSource<T>();
        When(work, answer.SetFromTask);
        return answer.Task;
    }

    /// <summary>Runs what has arrived. What that posts in turn waits for the next time, so a frame always ends.</summary>
    public void Deliver()
    {
        int count;
        lock (letters) count = letters.Count;
        while (count-- > 0 && Take() is { } letter) letter();
    }

    /// <summary>Delivers until nothing is outstanding, waiting for the other threads. False when that takes longer than allowed.</summary>
    /// <param name="but">So many answers are not waited for.</param>
    public bool Settle(double seconds = 30, int but = 0)
    {
        var began = Stopwatch.GetTimestamp();
        while (true)
        {
            Deliver();
            lock (letters)
            {
                if (expected <= but && letters.Count == 0) return true;
                var left = TimeSpan.FromSeconds(seconds) - Stopwatch.GetElapsedTime(began);
                if (left <= TimeSpan.Zero) return false;
                if (letters.Count == 0) Monitor.Wait(letters, left);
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
