namespace Dornapel.Game.PlayerData;

/// <summary>The stored moments at which something ends or last happened. The member's name is the key.</summary>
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
