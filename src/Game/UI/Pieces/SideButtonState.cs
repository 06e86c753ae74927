using Dornapel.Game.Foundation;

namespace Dornapel.Game.UI;

/// <summary>Everything that a side button shows at the moment.</summary>
public readonly record struct SideButtonState
{
    /// <summary>Whether there is something to collect. The button then wiggles, and has an exclamation mark.</summary>
    public bool CanCollect { get; init; }

    /// <summary>The number on the badge, or 0 for none.</summary>
    public int Count { get; init; }

    /// <summary>A text on the badge, instead of the count. The exclamation mark then gets a badge of its own.</summary>
    public string? Mark { get; init; }

    /// <summary>The end of the countdown, if there is one.</summary>
    public EndTime EndsAt { get; init; }

    /// <summary>The format of the countdown, if it isn't the usual one.</summary>
    public TimerTextStringType? Form { get; init; }

    /// <summary>The text that replaces the countdown when there is none, or when it has ended.</summary>
    public string? Caption { get; init; }

    /// <summary>The progress on the bar, from 0 to 1, or null for no bar.</summary>
    public float? Progress { get; init; }

    /// <summary>The text above the bar.</summary>
    public string? Amounts { get; init; }

    /// <summary>A background picture that replaces the usual one.</summary>
    public string? Face { get; init; }

    /// <summary>A picture on the button, such as today's dish.</summary>
    public string? Emblem { get; init; }

    /// <summary>A second picture beside the first. Both are smaller then.</summary>
    public string? SecondEmblem { get; init; }

    /// <summary>Whether the button is dark, with a lock on it. The caption says when it opens.</summary>
    public bool IsLocked { get; init; }
}
