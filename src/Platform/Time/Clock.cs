namespace Dornapel.Platform.Time;

/// <summary>
/// Time as a queue of moments. Whoever advances the clock runs everything that has come due, in the order of its moment and
/// with <see cref="Now"/> set to that very moment. A long frame, a short frame and no frame at all so give the same result.
/// </summary>
public sealed class Clock
{
    /// <summary>Where a rule counts frames, one frame is this long, however fast pictures are drawn.</summary>
    public const double Frame = 1 / 60.0;

    /// <summary>Seconds since the clock was made.</summary>
    public double Now { get; private set; }

    /// <summary>How much faster than its owner this clock runs; 0 stands still. Only <see cref="Clocks"/> reads it.</summary>
    public double Speed { get; set; } = 1;

    /// <summary>When the next thing is due, or positive infinity.</summary>
    public double Next
    {
        get
        {
            while (queue.TryPeek(out var moment, out _))
            {
                if (moment.IsWaiting) return moment.Due;
                queue.Dequeue();
            }
            return double.PositiveInfinity;
        }
    }

    private readonly PriorityQueue<Moment, (double Due, long Order)> queue = new();
    private readonly List<Motion> motions = [];
    private long order;

    public Moment At(double time, Action run, Life? life = null)
    {
        var moment = new Moment(Math.Max(time, Now), run, life);
        queue.Enqueue(moment, (moment.Due, order++));
        return moment;
    }

    public Moment After(double seconds, Action run, Life? life = null) => At(Now + seconds, run, life);

    public void Advance(double seconds) => AdvanceTo(Now + seconds);

    public void AdvanceTo(double time)
    {
        while (RunNext(time)) { }
        Now = Math.Max(Now, time);
    }

    /// <summary>Goes to the next thing that is due by <paramref name="limit"/> and runs it. False when there is none.</summary>
    public bool RunNext(double limit = double.PositiveInfinity)
    {
        if (!(Next <= limit) || queue.Count == 0) return false;
        var moment = queue.Dequeue();
        Now = moment.Due;
        moment.Run();
        return true;
    }

    /// <summary>
    /// Runs the steps of a routine, the first one at once, inside this call. Each <c>yield return</c> says what to wait for.
    /// A routine that is stopped, or whose life ends, still runs its <c>finally</c> blocks.
    /// </summary>
    public Routine Run(IEnumerable<Wait> steps, Life? life = null) => new(this, steps, life);

    /// <summary>Brings everything that is changing smoothly to where it stands now. Whoever draws a frame calls this first.</summary>
    public void ShowMotions()
    {
        for (var i = motions.Count - 1; i >= 0; i--)
            if (i < motions.Count) motions[i].Show();
    }

    /// <summary>A number that runs from 0 to 1 in some seconds, for whatever <paramref name="show"/> makes of it.</summary>
    public Motion Change(double seconds, Action<double> show, Easer? ease = null, Life? life = null) =>
        new Motion(this, life).Change(seconds, show, ease);

    internal void Watch(Motion motion) => motions.Add(motion);

    internal void Forget(Motion motion)
    {
        var place = motions.IndexOf(motion);
        motions[place] = motions[^1];
        motions.RemoveAt(motions.Count - 1);
    }
}
