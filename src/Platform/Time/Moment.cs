namespace Dornapel.Platform.Time;

/// <summary>Something that a clock will do at its time, unless it is cancelled first.</summary>
public sealed class Moment
{
    public double Due { get; }

    public bool IsWaiting { get; private set; } = true;

    private readonly Action run;
    private readonly Life? life;

    internal Moment(double due, Action run, Life? life)
    {
        Due = due;
        this.run = run;
        this.life = life;
    }

    public void Cancel() => IsWaiting = false;

    internal void Run()
    {
        if (!IsWaiting) return;
        IsWaiting = false;
        if (life is not { HasEnded: true }) run();
    }
}
