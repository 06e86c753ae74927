using Dornapel.Game.Foundation;

namespace Dornapel.Game.UI;

/// <summary>What a side button shows at this moment.</summary>
public readonly record struct SideButtonState
{
    /// <summary>Such a button calls for a press.</summary>
    public bool CanCollect { get; init; }

    /// <summary>The figure on its badge; 0: none.</summary>
    public int Count { get; init; }

    /// <summary>What its badge says in the place of a count. A call then has a badge of its own.</summary>
    public string? Mark { get; init; }

    /// <summary>The moment to which it counts down, if there is one.</summary>
    public EndTime EndsAt { get; init; }

    /// <summary>How that is written, if not as on most buttons.</summary>
    public TimerTextStringType? Form { get; init; }

    /// <summary>What stands under it while it counts down to nothing.</summary>
    public string? Caption { get; init; }

    /// <summary>How far its bar is filled, from 0 to 1; null: it has none.</summary>
    public float? Progress { get; init; }

    /// <summary>What is written over its bar.</summary>
    public string? Amounts { get; init; }

    /// <summary>A picture in the place of its usual one.</summary>
    public string? Face { get; init; }

    /// <summary>A picture on its disc, for a button whose theme changes.</summary>
    public string? Emblem { get; init; }

    /// <summary>Another beside it: both are smaller then.</summary>
    public string? SecondEmblem { get; init; }

    /// <summary>It lies in the shade, under a lock. Its caption says when it opens.</summary>
    public bool IsLocked { get; init; }
}
