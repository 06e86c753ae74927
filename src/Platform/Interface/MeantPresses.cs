using System.Numerics;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Platform.Interface;

/// <summary>
/// Who presses on and on, or just as something new appears, means what he has seen there. What costs something is spared such a press,
/// however it has come under the finger; it takes the first one after a short pause.
/// </summary>
internal sealed class MeantPresses(Clock clock)
{
    /// <summary>Sooner nobody can have seen what is new.</summary>
    private const double SeenAfter = 20 * Clock.Frame;

    /// <summary>So long what is new takes nothing in the place of the last press, nor by key.</summary>
    private const double CautiousTime = 1;

    /// <summary>Presses that follow each other faster belong together.</summary>
    private const double Pause = 0.55;

    /// <summary>The last press: where, if it was no key, and for whom it was meant.</summary>
    private (Vector2? Place, Control? For, double Time)? last;
    private double uncoveredAt = double.NegativeInfinity;

    /// <summary>Something has left that had kept the player from all behind it.</summary>
    public void Uncover() => uncoveredAt = clock.Now;

    /// <summary>The player has done something else: whatever he presses next, he has looked for.</summary>
    public void Forget() => last = null;

    /// <summary>Whether a press now would be for the control that it reaches.</summary>
    /// <param name="place">Null for a key.</param>
    public bool IsFor(Control? control, Vector2? place) =>
        control is not { Costs: true } || (!GoesOn(control, place) && clock.Now >= ShownAt(control) + SeenAfter);

    /// <summary>Notes a press, and says whether it is for the control that it has reached.</summary>
    public bool Take(Control? control, Vector2? place)
    {
        // It swallows what comes too soon, and nobody sees it.
        if (control is PressShield) return true;
        var isFor = IsFor(control, place);
        if (isFor || GoesOn(control!, place)) last = (place, isFor ? control : last?.For, clock.Now);
        return isFor;
    }

    /// <summary>It belongs to presses that were meant for something else.</summary>
    private bool GoesOn(Control control, Vector2? place) => last is var (before, other, time) && other != control
        && (place is null || (before is { } there && control.Covers(there)))
        && clock.Now < Math.Max(ShownAt(control) + CautiousTime, time + Pause);

    private double ShownAt(Control control)
    {
        var time = uncoveredAt;
        for (Node? node = control; node is not null; node = node.Parent) time = Math.Max(time, node.ShownAt);
        return time;
    }
}
