namespace Dornapel.Game.Foundation;

/// <summary>The places where the player can watch an advertisement for a reward. The statistics contain these names.</summary>
public enum WatchAdTypes
{
    None = -1,
    Initial = 0,
    EndlessTreasure = 1,
    DoubleReward = 2,
    WatchadMoves = 3,
    Step1WatchAd = 4,
    Add100CoinsInLevelScene = 5,
    HammerAd = 6,
    Coin = 7,
    WatchAdSuccessEnergy = 8,
    EnergyLife = 9,
    DailyQuest = 10,
    Bubble = 11,
    WatchAdsForMoves = 12,
    TileMatchBoosterPopup = 13,
    TileMatchShopBooster = 14,
    TileMatchLosePanel = 15,
    TileMatchWinPanel = 16,
    SpinWheel = 17,
    SecretBox = 18,
    OutOfMove = 19,
    LevelExtraMoveFromPlay = 20,
    BoosterWatchAd = 21,
    Match3SceneExtraMove = 22,
}
