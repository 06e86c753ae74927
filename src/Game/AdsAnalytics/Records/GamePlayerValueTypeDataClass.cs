namespace Dornapel.Game.AdsAnalytics;

/// <summary>A kind of player. Meeting one condition is enough, so a condition of 0 includes everybody.</summary>
/// <param name="numberOfAdsWatched">The minimum number of advertisements watched in one session.</param>
/// <param name="numberOfMinutesPlayed">The minimum number of minutes played in one session.</param>
/// <param name="numberOfDaysOpened">The minimum number of consecutive days.</param>
/// <param name="isInAppPurchased">Whether any purchase is enough.</param>
public sealed record GamePlayerValueTypeDataClass(
    int numberOfAdsWatched, int numberOfMinutesPlayed, int numberOfDaysOpened, bool isInAppPurchased = false)
{
    public bool DoesSatisfyCondition(PlayerLevelExperienceData record, int ads, int minutes) =>
        (isInAppPurchased && record.numberOfInAppPurchased > 0)
        || record.numberOfConsecutiveAttendDays >= numberOfDaysOpened
        || ads >= numberOfAdsWatched
        || minutes >= numberOfMinutesPlayed;
}
