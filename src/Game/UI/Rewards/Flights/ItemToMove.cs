namespace Dornapel.Game.UI;

/// <summary>The targets on a screen that things can fly to.</summary>
public enum ItemToMove
{
    Coin = 0,

    /// <summary>The counter of stars, used instead of <see cref="Star"/>.</summary>
    Build = 1,

    Heart = 2,

    Star = 3,

    BoosterHammer = 4,
    BoosterMagicGun = 5,
    BoosterThunder = 6,
    BoosterMagicWand = 7,
    Bombs = 8,
    Rockets = 9,
    DancingCandy = 10,
    InfiniteRocket = 11,
    InfiniteBombs = 12,
    InfiniteDancingCandy = 13,
    TeammateGift = 14,
    HomePanel = 15,
    FrameObject = 17,
}
