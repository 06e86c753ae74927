namespace Dornapel.Game.Economy;

/// <summary>The player's pass. Stored with these field names, dates as invariant texts.</summary>
public sealed class Vexo_VIPPassPlayerData
{
    public string OfferType { get; set; } = "";

    /// <summary>Empty if no pass is running.</summary>
    public string VIPOfferPurchaseDay { get; set; } = "";

    /// <summary>The days of all purchases.</summary>
    public List<string> OfferPurchasedIDs { get; set; } = [];

    public string lastDailyRewardCollectedDayTime { get; set; } = "";
}
