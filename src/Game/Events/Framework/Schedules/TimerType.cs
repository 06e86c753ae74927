namespace Dornapel.Game.Events.Framework;

/// <summary>How the days of an event are given.</summary>
public enum TimerType
{
    /// <summary>From one weekday to another.</summary>
    Weekly = 0,

    /// <summary>From one day of the month to another.</summary>
    Monthly = 1,

    /// <summary>Always, in one period without an end.</summary>
    None = 2,

    /// <summary>On some weekdays, each a period of its own.</summary>
    Specific = 3,

    /// <summary>On some days of the month, each a period of its own.</summary>
    SingleDay = 4,

    /// <summary>In some ranges of days of the month.</summary>
    MoreThanOneDay = 5,
}
