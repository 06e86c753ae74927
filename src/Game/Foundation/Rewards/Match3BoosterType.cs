namespace Dornapel.Game.Foundation;

/// <summary>The boosters that the player owns, and takes into a level or uses in it.</summary>
public enum Match3BoosterType
{
    None = 0,
    GasBurst = 1,
    CrossCutter = 2,
    TNTAndKnife = 3,
    FlyingWhisk = 4,
    MagicBowl = 5,
    TapBreaker = 6,
    PowerGlove = 7,
}
