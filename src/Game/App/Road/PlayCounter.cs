namespace Dornapel.Game.App;

/// <summary>Counters that a challenge may use in a level. They are reset here, but the challenge must update them itself.</summary>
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
