namespace Dornapel.Platform.Time;

/// <summary>
/// A clock with a queue of scheduled actions. Advancing it runs every action that has come due, in the order of their times, and with
/// <see cref="Now"/> set to the exact time of each. So the result doesn't depend on the length of the frames.
/// </summary>
public sealed class Clock
{
    /// <summary>The length of a frame for rules that count frames, whatever the real frame rate.</summary>
    public const double Frame = 1 / 60.0;

    /// <summary>The seconds since the clock was created.</summary>
    public double Now { get; private set; }

    /// <summary>The speed relative to real time; 0 pauses the clock. Only <see cref="Clocks"/> reads it.</summary>
    public double Speed { get; set; } = 1;

    /// <summary>The time of the next action, or positive infinity.</summary>
    public double Next
    {
        get
        {
            RemoveCancelled();
            return queue.TryPeek(out var moment, out _) ? moment.Due : double.PositiveInfinity;
        }
    }

    private readonly PriorityQueue<Moment, (double Due, long Order)> queue = new();
    private readonly List<Motion> motions = [];
    private long order;

    public Moment At(double time, Action run, Life? life = null)
    {
        var moment = new Moment(Math.Max(time, Now), run, life);
        queue.Enqueue(moment, (moment.Due, order));
        order++;
        return moment;
    }

    public Moment After(double seconds, Action run, Life? life = null) => At(Now + seconds, run, life);

    public void Advance(double seconds) => AdvanceTo(Now + seconds);

    public void AdvanceTo(double time)
    {
        while (RunNext(time)) { }
        Now = Math.Max(Now, time);
    }

    /// <summary>Advances to the next action that is due by <paramref name="limit"/> and runs it. Returns false if there is none.</summary>
    public bool RunNext(double limit = double.PositiveInfinity)
    {
        RemoveCancelled();
        var isDue = queue.TryPeek(out var next, out _) && next.Due <= limit;
        if (!isDue) return false;
        var moment = queue.Dequeue();
        Now = moment.Due;
        moment.Run();
        return true;
    }

    /// <summary>
    /// Runs a routine. Its first step runs inside this call, and each <c>yield return</c> says what to wait for. A routine that is stopped,
    /// or whose life ends, still runs its <c>finally</c> blocks.
    /// </summary>
    public Routine Run(IEnumerable<Wait> steps, Life? life = null) => new(this, steps, life);

    /// <summary>Updates every motion to the current time. Called before a frame is drawn.</summary>
    public void ShowMotions()
    {
        // Showing a motion may end others, which leave the list.
        for (var i = motions.Count - 1; i >= 0; i--)
            if (i < motions.Count) motions[i].Show();
    }

    /// <summary>Starts a motion that calls <paramref name="show"/> with its progress, from 0 to 1.</summary>
    public Motion Change(double seconds, Action<double> show, Easer? ease = null, Life? life = null) =>
        new Motion(this, life).Change(seconds, show, ease);

    internal void Watch(Motion motion) => motions.Add(motion);

    internal void Forget(Motion motion)
    {
        var index = motions.IndexOf(motion);
        motions[index] = motions[^1];
        motions.RemoveAt(motions.Count - 1);
    }

    /// <summary>Removes cancelled actions from the front of the queue.</summary>
    private void RemoveCancelled()
    {
        while (queue.TryPeek(out var moment, out _) && !moment.IsWaiting) queue.Dequeue();
    }
}
