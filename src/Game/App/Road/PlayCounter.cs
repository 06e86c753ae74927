namespace Dornapel.Game.App;

/// <summary>What a challenge may count in a level. The road only sets these back; whoever needs one keeps it.</summary>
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
