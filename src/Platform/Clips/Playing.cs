using Dornapel.Platform.Time;

namespace Dornapel.Platform.Clips;

/// <summary>
/// One run of a clip. Rules wait for its marks and its end. Each action runs once: at its time, or when the clip is finished early.
/// </summary>
public sealed class Playing(Clip clip, Clock clock, Life? life = null)
{
    public Clip Clip { get; } = clip;

    public double StartedAt { get; } = clock.Now;

    public double Elapsed => clock.Now - StartedAt;

    public bool IsRunning => !isStopped && (Clip.Loops || Elapsed < Clip.Length);

    private readonly List<Moment> waiting = [];
    private bool isStopped;

    /// <summary>Runs an action when the clip first reaches a mark.</summary>
    public Playing At(string mark, Action run) => At(mark, number: 0, run);

    /// <param name="number">The occurrence of the mark in the clip, counted from 0.</param>
    public Playing At(string mark, int number, Action run) => Wait(Clip.TimeOf(mark, number), run);

    /// <summary>Runs an action at the end of the clip. A looping clip ends when <see cref="Finish"/> is called.</summary>
    public Playing AtEnd(Action run) => Wait(Clip.Loops ? double.PositiveInfinity : Clip.Length, run);

    /// <summary>Ends the clip now, and runs all waiting actions in the order of their times.</summary>
    public void Finish()
    {
        if (isStopped) return;
        isStopped = true;
        foreach (var moment in waiting.Where(moment => moment.IsWaiting).OrderBy(moment => moment.Due).ToList())
            moment.Run();
    }

    private Playing Wait(double time, Action run)
    {
        if (isStopped) throw new InvalidOperationException($"The clip {Clip.Name} has already ended: add marks right after starting it.");
        waiting.Add(clock.At(StartedAt + time, run, life));
        return this;
    }
}
