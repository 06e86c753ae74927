namespace Dornapel.Game.Economy;

/// <summary>The order of the side buttons for offers and gifts. The daily gift stands above the events, and the others below.</summary>
internal static class SideOrder
{
    public const int DailyReward = 50;
    public const int DailyBonus = 510;
    public const int StarterPack = 520;
    public const int Savings = 530;
    public const int StarBag = 540;
    public const int Bundles = 550;
    public const int Vip = 560;
    public const int Treasure = 570;
    public const int FreeCoins = 580;
    public const int FestiveBag = 590;
    public const int NoAds = 600;
}
