namespace Dornapel.Game.AdsAnalytics;

/// <summary>The place in the game that requests the banner.</summary>
public enum BannedAdPopupTypes
{
    None = -1,
    Initial = 0,
    InternetWatcher = 1,
    TileMatchShop = 20,
}
