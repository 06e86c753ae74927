namespace Dornapel.Game.Foundation;

/// <summary>The state of an event, as the inbox shows it.</summary>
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
