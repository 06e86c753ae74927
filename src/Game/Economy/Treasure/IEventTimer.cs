namespace Dornapel.Game.Economy;

/// <summary>What an offer needs to know of its row in the events' calendar.</summary>
public interface IEventTimer
{
    bool IsEventIsUnlocked { get; }

    /// <summary>Today is one of its days.</summary>
    bool IsEventIsActive { get; }
}
