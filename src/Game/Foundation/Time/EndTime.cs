namespace Dornapel.Game.Foundation;

/// <summary>
/// The time at which an event ends. An event that never ends and one that isn't running have values of their own, because a missing date
/// could mean either.
/// </summary>
public readonly record struct EndTime
{
    /// <summary>The event always runs, without a countdown.</summary>
    public static EndTime Never => default;

    /// <summary>The event isn't running.</summary>
    public static EndTime NotRunning => DateTime.MinValue;

    public bool IsNever => moment is null;

    private readonly DateTime? moment;

    private EndTime(DateTime end) => moment = end < DateTime.MaxValue ? end : null;

    public static implicit operator EndTime(DateTime moment) => new(moment);

    /// <summary>Returns the earlier of two ends.</summary>
    public static EndTime Sooner(EndTime one, EndTime other) =>
        (one.moment ?? DateTime.MaxValue) <= (other.moment ?? DateTime.MaxValue) ? one : other;

    /// <summary>The time left: zero once the event is over, and the maximum if it never ends.</summary>
    public TimeSpan LeftAt(DateTime now)
    {
        if (moment is not { } end) return TimeSpan.MaxValue;
        return end > now ? end - now : TimeSpan.Zero;
    }
}
