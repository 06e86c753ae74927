namespace Dornapel.Game.AdsAnalytics;

/// <summary>Who asks for the banner.</summary>
public enum BannedAdPopupTypes
{
    None = -1,
    Initial = 0,
    InternetWatcher = 1,
    TileMatchShop = 20,
}
