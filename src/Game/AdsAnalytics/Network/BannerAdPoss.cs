namespace Dornapel.Game.AdsAnalytics;

/// <summary>The requested position of the banner.</summary>
public enum BannerAdPoss
{
    CenterLeft = 0,
    Top = 1,
    Bottom = 2,
    TopLeft = 3,
    TopRight = 4,
    BottomLeft = 5,
    BottomRight = 6,
    Center = 7,
    CenterRight = 8,
}
