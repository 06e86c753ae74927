namespace Dornapel.Game.Foundation;

/// <summary>
/// The state of an event. The inbox lists the event under News while it is active or available, under Rewards while there is something to
/// collect, and otherwise not at all.
/// </summary>
public enum EventStatus
{
    notRunning = 0,
    notActive = 1,
    active = 2,
    activeAndCanCollect = 3,
    completed = 4,
    completedAndCanCollect = 5,
    completedAndCollected = 6,
    onCooldownPhase = 7,
    canCollect = 8,
    available = 9,
}
