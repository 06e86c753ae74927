using System.Globalization;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools;

/// <summary>Measures the frame rate twice a second. Pass it the real clock, because testers can speed up the game's own.</summary>
public sealed class HUDFPS
{
    private const double Interval = 0.5;

    public double Rate { get; private set; }

    public string FPStext => Rate.ToString("F2", CultureInfo.InvariantCulture);

    public Colour Colour => Rate < 20 ? new(255, 0, 0) : Rate < 40 ? new(255, 235, 4) : new(0, 255, 0);

    public event Action? Changed;

    private int frames;

    public HUDFPS(Clock clock, Life life) => clock.Run(Measure(), life);

    public void CountFrame() => frames++;

    public void Show(double rate)
    {
        if (Math.Abs(rate - Rate) < 0.01) return;
        Rate = rate;
        Changed?.Invoke();
    }

    private IEnumerable<Wait> Measure()
    {
        while (true)
        {
            frames = 0;
            yield return Wait.Seconds(Interval);
            if (frames > 0) Show(frames / Interval);
        }
    }
}
