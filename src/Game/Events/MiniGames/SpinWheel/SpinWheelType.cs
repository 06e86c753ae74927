namespace Dornapel.Game.Events.MiniGames;

public enum SpinWheelType
{
    FREE = 0,

    /// <summary>The standard wheel while it waits for the next free spin.</summary>
    PREMIUM = 1,

    // Special wheels. No screen selects them.
    DIAMOND = 2,
    BOOSTER = 3,

    WATCHAD = 4,
}
