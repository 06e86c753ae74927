namespace Dornapel.Game.AdsAnalytics;

/// <summary>A kind of player. Any one of its marks makes a player of that kind, so a 0 fits everybody.</summary>
/// <param name="numberOfAdsWatched">In one sitting.</param>
/// <param name="numberOfMinutesPlayed">In one sitting.</param>
/// <param name="numberOfDaysOpened">In a row.</param>
/// <param name="isInAppPurchased">Whether a purchase is such a mark.</param>
public sealed record GamePlayerValueTypeDataClass(
    int numberOfAdsWatched, int numberOfMinutesPlayed, int numberOfDaysOpened, bool isInAppPurchased = false)
{
    public bool DoesSatisfyCondition(PlayerLevelExperienceData record, int ads, int minutes) =>
        (isInAppPurchased && record.numberOfInAppPurchased > 0)
        || record.numberOfConsecutiveAttendDays >= numberOfDaysOpened
        || ads >= numberOfAdsWatched
        || minutes >= numberOfMinutesPlayed;
}
