namespace Dornapel.Game.Events.MiniGames;

public enum SpinWheelType
{
    FREE = 0,

    /// <summary>The standard wheel while it waits for the next free spin.</summary>
    PREMIUM = 1,

    /// <summary>The diamond wheel and the booster wheel are shown only when a screen selects them.</summary>
    DIAMOND = 2,
    BOOSTER = 3,
    WATCHAD = 4,
}
