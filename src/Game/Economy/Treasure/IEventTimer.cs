using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <summary>What an offer needs to know of its row in the events' calendar.</summary>
public interface IEventTimer
{
    bool IsEventIsUnlocked { get; }

    /// <summary>Today is one of its days.</summary>
    bool IsEventIsActive { get; }

    /// <summary>When the last of these days is over.</summary>
    EndTime EndsAt { get; }

    /// <summary>Until the next of them begin; null when none will.</summary>
    TimeSpan? UntilNext { get; }
}
