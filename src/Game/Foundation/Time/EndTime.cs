namespace Dornapel.Game.Foundation;

/// <summary>
/// When something that comes and goes is over. That it always runs, and that it doesn't run, are values of their own: a date that is
/// missing could mean either.
/// </summary>
public readonly record struct EndTime
{
    /// <summary>It always runs: nothing counts down.</summary>
    public static EndTime Never => default;

    /// <summary>It doesn't run.</summary>
    public static EndTime NotRunning => DateTime.MinValue;

    public bool IsNever => moment is null;

    private readonly DateTime? moment;

    private EndTime(DateTime end) => moment = end < DateTime.MaxValue ? end : null;

    public static implicit operator EndTime(DateTime moment) => new(moment);

    /// <summary>Something that ends when either of two does.</summary>
    public static EndTime Sooner(EndTime one, EndTime other) =>
        (one.moment ?? DateTime.MaxValue) <= (other.moment ?? DateTime.MaxValue) ? one : other;

    /// <summary>Nothing once it is over, and the longest time there is for what never will be.</summary>
    public TimeSpan LeftAt(DateTime now) => moment is not { } end ? TimeSpan.MaxValue : end > now ? end - now : TimeSpan.Zero;
}
