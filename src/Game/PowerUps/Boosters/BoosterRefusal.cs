namespace Dornapel.Game.PowerUps;

/// <summary>Why a booster can't be used on a square.</summary>
public enum BoosterRefusal
{
    None,
    Empty,

    /// <summary>The square is locked.</summary>
    Busy,

    /// <summary>The guest there has to leave by an exit.</summary>
    Guest,

    /// <summary>Every booster except the mallet needs a plain sweet without an obstacle.</summary>
    NoPlainSweet,

    /// <summary>The mallet has no effect on the obstacle.</summary>
    TooHard,

    /// <summary>The obstacle would stay as it is, and give nothing that a goal needs.</summary>
    NotNeeded,
}
