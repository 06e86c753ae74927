namespace Dornapel.Game.Economy;

/// <summary>The player's pass. Stored with these field names, dates as invariant texts.</summary>
public sealed class Vexo_VIPPassPlayerData
{
    public string OfferType { get; set; } = "";

    /// <summary>Empty when no pass runs.</summary>
    public string VIPOfferPurchaseDay { get; set; } = "";

    /// <summary>The day of every purchase ever made.</summary>
    public List<string> OfferPurchasedIDs { get; set; } = [];

    public string lastDailyRewardCollectedDayTime { get; set; } = "";
}
