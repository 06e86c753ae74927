namespace Dornapel.Game.App;

/// <summary>The kinds of reminder. Only one of each kind can exist at a time.</summary>
public enum LocalNotificationID
{
    DailyRewardCollect = 1,
    DailyRewardNextDay = 2,
    HaveInfiniteLife = 3,
    AreaCanBeFinished = 4,
    On5LifeRestored = 5,
    FreeLuckySpin = 6,
    SpringSeasonStarted = 7,
    BombFeverStarted = 8,
    CarRaceStarted = 9,
    SpecialOffer = 10,
    Offer = 11,
}
