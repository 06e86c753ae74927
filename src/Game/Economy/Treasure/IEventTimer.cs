using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <summary>The entry of an offer in the events' calendar.</summary>
public interface IEventTimer
{
    bool IsEventIsUnlocked { get; }

    /// <summary>Whether the offer is running now.</summary>
    bool IsEventIsActive { get; }

    /// <summary>The end of the current period.</summary>
    EndTime EndsAt { get; }

    /// <summary>The time until the next period begins, or null if there is no next period.</summary>
    TimeSpan? UntilNext { get; }
}
