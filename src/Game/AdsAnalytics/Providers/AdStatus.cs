namespace Dornapel.Game.AdsAnalytics;

/// <summary>The last known state of an advertisement format, such as the banner.</summary>
public enum AdStatus
{
    None = 0,
    Requested = 1,
    LoadSuccess = 2,
    LoadFailed = 3,
    Show = 4,
    ShowSuccess = 5,
    ShowFailed = 6,
    Hide = 7,
}
