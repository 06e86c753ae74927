namespace Dornapel.Game.PowerUps;

/// <summary>Why a booster can't be used on a square.</summary>
public enum BoosterRefusal
{
    None,
    Empty,

    /// <summary>Something is going on there.</summary>
    Busy,

    /// <summary>It has to leave by an exit.</summary>
    Guest,

    /// <summary>All but the mallet need a plain sweet that lies free.</summary>
    NoPlainSweet,

    /// <summary>The mallet does nothing to it.</summary>
    TooHard,

    /// <summary>It would stand there as before, and give nothing that a goal asks for.</summary>
    NotNeeded,
}
