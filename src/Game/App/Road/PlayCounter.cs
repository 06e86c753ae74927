namespace Dornapel.Game.App;

/// <summary>Counters for challenges in a level. They are reset when a level starts, but each challenge must update its own.</summary>
public enum PlayCounter
{
    TwoRocketComboCreated,
    TwoBombComboCreated,
    RocketAndBombComboCreated,
    RocketAndSpiralComboCreated,
    BombAndSpiralComboCreated,
    YellowCubesExploded,
    RedCubesExploded,
    BlueCubesExploded,
    GreenCubesExploded,
    PurpleCubesExploded,
    RocketBoosterUsed,
    BombBoosterUsed,
    SpiralBoosterUsed,
    HammerBoosterUsed,
    LightningBoosterUsed,
    GunBoosterUsed,
    MagicWandBoosterUsed,
    CoinsUsedInLevel,
    WatchAd,
}
