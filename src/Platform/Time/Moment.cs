namespace Dornapel.Platform.Time;

/// <summary>An action that is scheduled on a clock, and can be cancelled.</summary>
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
