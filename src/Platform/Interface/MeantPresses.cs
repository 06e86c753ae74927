using System.Numerics;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Platform.Interface;

/// <summary>
/// Who presses on and on, or just as something new appears, means what he has seen there. What costs something is spared such a press,
/// however it has come under the finger. It takes the first one after a short pause, and whoever insists.
/// </summary>
internal sealed class MeantPresses(Clock clock)
{
    /// <summary>Sooner nobody can have seen what is new.</summary>
    private const double SeenAfter = 20 * Clock.Frame;

    /// <summary>So long what is new takes nothing in the place of the last press, nor by key.</summary>
    private const double CautiousTime = 1;

    /// <summary>Clicks that follow each other faster belong together.</summary>
    private const double PauseOfClicks = 1;

    /// <summary>Keys are struck faster, also by who means each of them.</summary>
    private const double PauseOfKeys = 0.55;

    /// <summary>Who still presses so long after the last thing that heard him insists.</summary>
    private const double Insists = 5;

    /// <summary>
    /// Where the last press was, if no key, and when; when the last one was heard, and by whom, if it cost something; and whether it is
    /// one of several that followed each other there.
    /// </summary>
    private (Vector2? Place, double Time, double HeardAt, Control? By, bool IsSeries)? last;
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
        var isSeries = isFor && control is not null ? Follows(place) && IsThere(control, place) : IsInSeries(place);
        if (isFor) last = (place, clock.Now, clock.Now, control is { Costs: true } ? control : null, isSeries);
        else if (GoesOn(control!, place)) last = last!.Value with { Place = place, Time = clock.Now, IsSeries = isSeries };
        return isFor;
    }

    /// <summary>It belongs to presses that were meant for something else.</summary>
    private bool GoesOn(Control control, Vector2? place) =>
        last is { HeardAt: var heardAt, By: var by } && by != control && IsThere(control, place)
            && (clock.Now < ShownAt(control) + CautiousTime || (IsInSeries(place) && clock.Now < heardAt + Insists));

    // One press alone leads to what is new. Who then presses that, and was too quick, is heard the next time.
    private bool IsInSeries(Vector2? place) => last is { IsSeries: true } && Follows(place);

    private bool Follows(Vector2? place) =>
        last is { Time: var time } && clock.Now < time + (place is null ? PauseOfKeys : PauseOfClicks);

    private bool IsThere(Control control, Vector2? place) =>
        place is null || (last is { Place: { } before } && control.Covers(before));

    private double ShownAt(Control control)
    {
        var time = uncoveredAt;
        for (Node? node = control; node is not null; node = node.Parent) time = Math.Max(time, node.ShownAt);
        return time;
    }
}
