namespace Dornapel.Game.Events.Framework;

/// <summary>How an event's days are defined.</summary>
public enum TimerType
{
    /// <summary>From one weekday to another.</summary>
    Weekly = 0,

    /// <summary>From one day of the month to another.</summary>
    Monthly = 1,

    /// <summary>Always, in a single period without an end.</summary>
    None = 2,

    /// <summary>On certain weekdays, each a period of its own.</summary>
    Specific = 3,

    /// <summary>On certain days of the month, each a period of its own.</summary>
    SingleDay = 4,

    /// <summary>On ranges of days of the month, each a period of its own.</summary>
    MoreThanOneDay = 5,
}
