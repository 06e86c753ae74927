using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools;

/// <summary>Raises an event in every frame, to measure the cost of its listeners.</summary>
public sealed class TestScript(Log log)
{
    public event Action? myEvent;

    private Routine? beating;

    public void Toggle(Clock clock, Life life)
    {
        if (beating is { IsRunning: true }) beating.Stop();
        else beating = clock.Run(Beat(), life);
    }

    /// <summary>Logs a line that can't be mistaken for another.</summary>
    public void CommonFuntion() => log.Debug("Cliedededede");

    private IEnumerable<Wait> Beat()
    {
        while (true)
        {
            myEvent?.Invoke();
            yield return Wait.Frames(1);
        }
    }
}
