namespace Dornapel.Game.Events.MiniGames;

public enum SpinWheelType
{
    FREE = 0,

    /// <summary>The standard wheel while it waits for the next free spin.</summary>
    PREMIUM = 1,

    /// <summary>This wheel and the next are shown only when a screen selects them.</summary>
    DIAMOND = 2,
    BOOSTER = 3,
    WATCHAD = 4,
}
