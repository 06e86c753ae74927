namespace Dornapel.Game.Foundation;

/// <summary>The formats of a remaining time.</summary>
public enum TimerTextStringType
{
    /// <summary>02:30:00, or 01:05:00:00 if there are days.</summary>
    DIGITAL_CLOCK_FORMAT = 0,

    /// <summary>01d 05h, 02h 30m, 59m 10s.</summary>
    DIGITAL_TEXT_FORMAT = 1,

    /// <summary>Like <see cref="DIGITAL_TEXT_FORMAT"/>, but in the last minute 10s instead of 00m 10s.</summary>
    EVENT_TEXT_FORMAT,

    /// <summary>Like <see cref="DIGITAL_CLOCK_FORMAT"/>, but with days as hours: 29:00:00.</summary>
    ShowHMS,

    /// <summary>59:10.</summary>
    ShowMS,

    /// <summary>1d 5h, 2h 30m, 59m 10s.</summary>
    ShowIndicators,

    /// <summary>1:5, 2:30, 59:10.</summary>
    HideIndicators,
}
