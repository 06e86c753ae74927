namespace Dornapel.Game.PlayerData;

/// <summary>The keys of stored times, at which something ends or last happened. Each member's name is its key.</summary>
public enum TimerKeys
{
    TNTAndKnifeBoosterTimer = 0,
    FlyingWhiskBoosterTimer = 1,
    MagicBowlBoosterTimer = 2,
    UnlimitedPlayTimeTimer = 3,
    StarLeagueTimer = 4,
    SaleOffer = 5,
    LifeTimer = 6,
    BoosterHarvestLastDate = 7,
    giftEventTimer = 8,
    DailyBonusRewardTimer = 9,
    SantaMissionLastDate = 10,
}
