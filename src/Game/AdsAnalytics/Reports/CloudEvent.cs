using System.Globalization;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Reports the screens that the player opens and the packs that they buy.</summary>
public sealed partial class CloudEvent(GameRoot game, Analytics analytics)
{
    // The stored name says the opposite: the value is 1 once the player has bought something.
    private const string HasBoughtKey = "isNewCustomer";

    /// <summary>The prices in dollars, in the order of the packs in <see cref="MiscEvents"/>. The last three packs have none.</summary>
    private static readonly float[] Prices =
    [
        0.99f, 10.99f, 22.99f, 45.99f, 89.99f, 109.99f, 3.99f, 5.99f, 1.99f, 8.99f, 16.99f, 33.99f, 59.99f, 109.99f,
        0.99f, 1.99f, 10.99f, 3.99f, 10.99f, 1.99f, 3.99f,
    ];

    public bool IsTestBuild => game.Options.IsTester && !analytics.Figures.allowOnTestDevice;

    /// <summary>The price in dollars that is reported for a pack; 0 if it has none.</summary>
    public static float GetInAppValue(MiscEvents pack) => Prices.ElementAtOrDefault(pack - MiscEvents.Special_offer);

    /// <summary>Whether this is anything but a pack.</summary>
    public static bool IsMiscEventBlackListed(MiscEvents what) => what is < MiscEvents.Special_offer or MiscEvents.accountlogin;

    public void UIEvent(UiEvents screen, SceneName scene) =>
        analytics.Levels.OnLogEvent("screen_view", [new("screen_name", $"{screen}"), new("screen_class", $"{scene}")]);

    /// <summary>Reports and counts the successful purchase of a pack, and ignores everything else.</summary>
    public void GameMiscEvent(MiscEvents what, EventAction action)
    {
        if (IsMiscEventBlackListed(what) || action != EventAction.success || IsTestBuild) return;
        var isNewCustomer = game.SPrefs.GetInt(HasBoughtKey) == 0;
        game.SPrefs.InOneWrite(() =>
        {
            game.SPrefs.SetInt(HasBoughtKey, 1);
            analytics.Experience.OnIAPPurchased();
            analytics.Usage.OnInAppPurchase();
        });
        MakePurchaseEvent(isNewCustomer, $"{what}", GetInAppValue(what).ToString(CultureInfo.InvariantCulture), "$");
        analytics.Session.LogInAppPurchase();
        analytics.Levels.LogEvent_InAppPurchase(game.MyDB.CurrentLevel);
    }

    public void MakePurchaseEvent(bool isNewCustomer, string pack, string value, string currency) => analytics.EventReports.LogEvent(
        "purchase",
        [new("new_customer", isNewCustomer ? "true" : "false"), new("item_id", pack), new("value", value), new("currency", currency)]);

    public void LogEvent_TotalRewardWatchAdCount(int count) => LogTotal("ad_reward_small", count);

    public void LogEvent_TotalAdImpression(int count) => LogTotal("ad_impression_1", count);

    private void LogTotal(string name, int count)
    {
        if (!game.Options.IsTester) analytics.Levels.OnLogEvent(name, [new("Value", $"{count}")]);
    }
}
