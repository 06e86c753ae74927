namespace Dornapel.Game.UI;

/// <summary>The places where a player can ask for an advertisement. Statistics know them by these names.</summary>
public enum WatchAdTypes
{
    None = -1,
    Initial,
    EndlessTreasure,
    DoubleReward,
    WatchadMoves,
    Step1WatchAd,
    Add100CoinsInLevelScene,
    HammerAd,
    Coin,
    WatchAdSuccessEnergy,
    EnergyLife,
    DailyQuest,
    Bubble,
    WatchAdsForMoves,
    TileMatchBoosterPopup,
    TileMatchShopBooster,
    TileMatchLosePanel,
    TileMatchWinPanel,
    SpinWheel,
    SecretBox,
    OutOfMove,
    LevelExtraMoveFromPlay,
    BoosterWatchAd,
    Match3SceneExtraMove,
}
