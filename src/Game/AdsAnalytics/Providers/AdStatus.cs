namespace Dornapel.Game.AdsAnalytics;

/// <summary>How a format last stood, for testers.</summary>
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
