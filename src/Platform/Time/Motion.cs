namespace Dornapel.Platform.Time;

/// <summary>
/// A smooth change, written as a chain of steps. Steps run at the same time until a <see cref="Then()"/>. Each begins and ends at its exact
/// time on the clock, with the exact end value; in between it is updated when a frame is drawn.
/// </summary>
public class Motion : IDisposable
{
    /// <summary>False once every step is done, or the motion is stopped.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>The length of the chain in seconds, with all steps and pauses added so far.</summary>
    public double Length { get; private set; }

    private const int Forever = int.MaxValue;

    private readonly Clock clock;
    private readonly Life? life;
    private readonly List<Step> steps = [];
    /// <summary>Removes the motion from the life that owns it.</summary>
    private IDisposable? ownership;
    private Moment? next;
    private double startedAt;
    /// <summary>The time at which the next added step will begin, in seconds from the start of the chain.</summary>
    private double nextBegin;
    /// <summary>The number of steps that have begun in this round.</summary>
    private int begunSteps;
    private int roundsLeft = 1;
    private bool isStepping;
    private bool isStopped;

    public Motion(Clock clock, Life? life = null)
    {
        this.clock = clock;
        this.life = life;
        startedAt = clock.Now;
    }

    /// <summary>Adds a step that calls <paramref name="show"/> with its progress, from 0 to 1.</summary>
    public virtual Motion Change(double seconds, Action<double> show, Easer? ease = null)
    {
        AddStep(seconds, () => show, ease);
        return this;
    }

    /// <summary>The next steps begin when all steps so far have ended.</summary>
    public virtual Motion Then()
    {
        nextBegin = Length;
        return this;
    }

    /// <summary>Runs an action when all steps so far have ended.</summary>
    public virtual Motion Then(Action run)
    {
        Then();
        AddStep(seconds: 0, () => { run(); return null; }, ease: null);
        return this;
    }

    /// <summary>Adds a pause after all steps so far.</summary>
    public virtual Motion Wait(double seconds)
    {
        Length += seconds;
        nextBegin = Length;
        if (!isStepping) Run();
        return this;
    }

    /// <summary>Runs the whole chain for ever, or a number of times in all.</summary>
    public virtual Motion Loop(int times = Forever)
    {
        if (Length <= 0) throw new InvalidOperationException("A motion that takes no time can't loop: write its steps before Loop().");
        roundsLeft = times;
        return this;
    }

    /// <summary>Jumps to the end, and runs all remaining steps on the way. A loop ends with its present round.</summary>
    public void Finish()
    {
        roundsLeft = 1;
        if (IsRunning) Run(double.PositiveInfinity);
    }

    /// <summary>Stops where the motion is now, and drops the remaining steps.</summary>
    public void Stop() => Dispose();

    public void Dispose()
    {
        isStopped = true;
        Deactivate();
    }

    /// <summary>
    /// Adds a step. When it begins, <paramref name="start"/> reads the current values, and returns the function that shows the progress
    /// from there.
    /// </summary>
    protected void AddStep(double seconds, Func<Action<double>?> start, Easer? ease)
    {
        steps.Add(new Step(nextBegin, nextBegin + Math.Max(0, seconds), start, ease ?? AutoEase.QuadOut));
        Length = Math.Max(Length, steps[^1].End);
        if (!isStepping) Run();
    }

    internal void Show()
    {
        for (var i = 0; i < begunSteps; i++)
        {
            var step = steps[i];
            if (step.Show is null) continue;
            var progress = (clock.Now - startedAt - step.Begin) / (step.End - step.Begin);
            step.Show(progress < 1 ? step.Ease(Math.Max(0, progress)) : 1);
        }
    }

    private void Run() => Run(clock.Now);

    private void Run(double now)
    {
        if (isStopped || life is { HasEnded: true }) return;
        isStepping = true;
        do
        {
            while (AdvanceOneStep(now)) { }
        }
        while (!isStopped && IsRoundOver(now) && TryBeginNextRound());
        isStepping = false;
        if (isStopped) return;

        var due = NextDue(now);
        next?.Cancel();
        if (double.IsPositiveInfinity(due))
        {
            Deactivate();
            return;
        }
        next = clock.At(due, Run, life);
        if (IsRunning) return;
        IsRunning = true;
        ownership = life?.Own(this);
        clock.Watch(this);
    }

    private bool IsRoundOver(double now) => begunSteps == steps.Count && startedAt + Length <= now;

    /// <summary>Ends or begins one step. Returns false if none is due.</summary>
    private bool AdvanceOneStep(double now)
    {
        if (isStopped) return false;
        var ending = FindEnded(now);
        var following = begunSteps < steps.Count ? steps[begunSteps] : null;
        // Steps end before others begin, so that a following step reads the exact end values.
        if (ending is not null && (following is null || ending.End <= following.Begin))
        {
            var show = ending.Show!;
            ending.Show = null;
            show(1);
            return true;
        }
        if (following is null || startedAt + following.Begin > now) return false;
        begunSteps++;
        following.Show = following.Start();
        return true;
    }

    /// <summary>Returns the running step whose end has passed, the earliest if there are several, or null.</summary>
    private Step? FindEnded(double now)
    {
        Step? ending = null;
        for (var i = 0; i < begunSteps; i++)
        {
            var step = steps[i];
            var hasEnded = step.Show is not null && startedAt + step.End <= now;
            if (hasEnded && (ending is null || step.End < ending.End)) ending = step;
        }
        return ending;
    }

    private bool TryBeginNextRound()
    {
        if (roundsLeft <= 1) return false;
        if (roundsLeft != Forever) roundsLeft--;
        startedAt += Length;
        begunSteps = 0;
        return true;
    }

    private double NextDue(double now)
    {
        var secondsFromStart = begunSteps < steps.Count ? steps[begunSteps].Begin : double.PositiveInfinity;
        for (var i = 0; i < begunSteps; i++)
            if (steps[i].Show is not null) secondsFromStart = Math.Min(secondsFromStart, steps[i].End);
        // A pause at the end counts too, because the next round or a later step follows it.
        if (double.IsPositiveInfinity(secondsFromStart) && startedAt + Length > now) secondsFromStart = Length;
        return startedAt + secondsFromStart;
    }

    /// <summary>Stops following the clock until another step is added.</summary>
    private void Deactivate()
    {
        next?.Cancel();
        ownership?.Dispose();
        ownership = null;
        if (!IsRunning) return;
        IsRunning = false;
        clock.Forget(this);
    }

    private sealed class Step(double begin, double end, Func<Action<double>?> start, Easer ease)
    {
        public double Begin => begin;
        public double End => end;
        public Func<Action<double>?> Start => start;
        public Easer Ease => ease;
        public Action<double>? Show { get; set; }
    }
}
