using System.Numerics;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Platform.Interface;

/// <summary>
/// Decides whether a press was meant for the control that it reaches. A player who clicks fast, or just as something new appears, means
/// what was there before. Controls that cost something ignore such a press. They accept presses again after a short pause, or if the
/// player insists.
/// </summary>
internal sealed class PressFilter(Clock clock)
{
    /// <summary>The time in seconds that a player needs to notice something new.</summary>
    private const double NoticeTime = 20 * Clock.Frame;

    /// <summary>For this many seconds, a new control ignores keys, and any click in the same place as the last one.</summary>
    private const double CautiousTime = 1;

    /// <summary>Clicks that follow each other within this many seconds belong to one series.</summary>
    private const double MaxClickPause = 1;

    /// <summary>
    /// Key presses that follow each other within this many seconds belong to one series. The limit is shorter than for clicks, because keys
    /// are pressed faster, even when each press is meant.
    /// </summary>
    private const double MaxKeyPause = 0.55;

    /// <summary>A player who keeps pressing for this many seconds without effect means it.</summary>
    private const double InsistTime = 5;

    private Press? lastPress;
    private double uncoveredAt = double.NegativeInfinity;

    /// <summary>Called when a panel that covered everything behind it has closed.</summary>
    public void Uncover() => uncoveredAt = clock.Now;

    /// <summary>Called when the player has done something else. The next press is then meant for whatever it reaches.</summary>
    public void Forget() => lastPress = null;

    /// <summary>Whether a press now would be meant for the control that it reaches.</summary>
    /// <param name="place">Null for a key.</param>
    public bool IsFor(Control? control, Vector2? place)
    {
        if (control is null || !control.IsCostly) return true;
        return !IsStray(control, place) && clock.Now >= ShownAt(control) + NoticeTime;
    }

    /// <summary>Stores a press, and returns whether it was meant for the control that it has reached.</summary>
    public bool Take(Control? control, Vector2? place)
    {
        // A shield is invisible and only swallows early presses, so they don't count.
        if (control is PressShield) return true;
        var isMeant = IsFor(control, place);

        // Two quick presses in the same place make a series. A press that is ignored, or hits no control, can only continue one.
        bool isSeries;
        if (isMeant && control is not null) isSeries = Follows(place) && IsSamePlace(control, place);
        else isSeries = IsInSeries(place);

        if (isMeant)
            lastPress = new(place, clock.Now, AcceptedAt: clock.Now, AcceptedBy: control is { IsCostly: true } ? control : null, isSeries);
        // Of the ignored presses, only stray ones are stored.
        else if (IsStray(control!, place))
            lastPress = lastPress!.Value with { Place = place, Time = clock.Now, IsSeries = isSeries };
        return isMeant;
    }

    /// <summary>Whether a press belongs to a series that was meant for something else.</summary>
    private bool IsStray(Control control, Vector2? place)
    {
        if (lastPress is not { } last || last.AcceptedBy == control || !IsSamePlace(control, place)) return false;
        var isNew = clock.Now < ShownAt(control) + CautiousTime;
        return isNew || (IsInSeries(place) && clock.Now < last.AcceptedAt + InsistTime);
    }

    // A single press is no series. After it, presses are ignored only while their control is new.
    private bool IsInSeries(Vector2? place) => lastPress is { IsSeries: true } && Follows(place);

    /// <summary>Whether a press now comes soon enough after the last one to belong to the same series.</summary>
    private bool Follows(Vector2? place) =>
        lastPress is { } last && clock.Now < last.Time + (place is null ? MaxKeyPause : MaxClickPause);

    /// <summary>Whether the control covers the place of the last press. Always true for a key, which has no place.</summary>
    private bool IsSamePlace(Control control, Vector2? place) =>
        place is null || (lastPress is { Place: { } lastPlace } && control.Covers(lastPlace));

    private double ShownAt(Control control)
    {
        var time = uncoveredAt;
        for (Node? node = control; node is not null; node = node.Parent) time = Math.Max(time, node.ShownAt);
        return time;
    }

    /// <param name="Place">Null for a key.</param>
    /// <param name="AcceptedAt">The time of the last press that was accepted: this one, or one before it.</param>
    /// <param name="AcceptedBy">The control that accepted it, if that control costs something.</param>
    /// <param name="IsSeries">Whether the press is one of a series in the same place.</param>
    private readonly record struct Press(Vector2? Place, double Time, double AcceptedAt, Control? AcceptedBy, bool IsSeries);
}
