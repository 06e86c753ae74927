/*
 * CloudEvent.UIEvent writes the member's name as screen_name in a screen_view report, so a renamed
 * member would appear there as a different screen.
 */
namespace Dornapel.Game.AdsAnalytics;

/// <summary>The screens, with the names that reports use.</summary>
public enum UiEvents
{
    home = 0,
    setting = 1,
    ingameSetting = 2,
    language = 3,
    moreApps = 4,
    liveSupport = 5,
    viewArea = 6,
    lives = 7,
    teams = 8,
    leadeboard = 9,
    shop = 10,
    playPopUp = 11,
    gameplayScreen = 12,
    levelQuit = 13,
    levelWin = 14,
    levelLose = 15,
    AreaTab = 16,
    eventsMainTab = 17,
}
