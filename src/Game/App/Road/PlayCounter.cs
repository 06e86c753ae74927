namespace Dornapel.Game.App;

/// <summary>Counters for future challenges in a level. Nothing raises them yet. They are reset when a level starts.</summary>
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
