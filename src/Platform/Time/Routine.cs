namespace Dornapel.Platform.Time;

/// <summary>A sequence of steps with waits between them, started by <see cref="Clock.Run"/>.</summary>
public sealed class Routine : IDisposable
{
    public bool IsRunning { get; private set; } = true;

    private readonly Clock clock;
    private readonly IEnumerator<Wait> steps;
    private readonly IDisposable? ownership;
    private Moment? next;
    private bool isStepping;

    internal Routine(Clock clock, IEnumerable<Wait> steps, Life? life)
    {
        this.clock = clock;
        this.steps = steps.GetEnumerator();
        ownership = life?.Own(this);
        Step();
    }

    public void Stop() => Dispose();

    public void Dispose()
    {
        if (!IsRunning) return;
        IsRunning = false;
        next?.Cancel();
        ownership?.Dispose();
        // While a step runs, the steps can't be disposed of. Step() disposes of them afterwards.
        if (!isStepping) steps.Dispose();
    }

    private void Step()
    {
        while (IsRunning)
        {
            bool hasNext;
            isStepping = true;
            try
            {
                hasNext = steps.MoveNext();
            }
            catch
            {
                isStepping = false;
                Dispose();
                throw;
            }
            isStepping = false;
            if (!IsRunning) steps.Dispose();
            else if (!hasNext) Dispose();
            else if (!ContinueOrSchedule(steps.Current)) return;
        }
    }

    /// <summary>Returns true if the routine can continue at once. Otherwise schedules its next step, or the next check.</summary>
    private bool ContinueOrSchedule(Wait wait)
    {
        if (wait.Condition is null)
        {
            next = clock.After(wait.Time, Step);
            return false;
        }
        if (wait.Condition()) return true;
        next = clock.After(wait.Time, () => Poll(wait));
        return false;
    }

    private void Poll(Wait wait)
    {
        if (ContinueOrSchedule(wait)) Step();
    }
}
