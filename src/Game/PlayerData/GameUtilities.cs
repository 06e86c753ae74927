using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PlayerData;

/// <summary>Small questions about the player and the day that many rooms ask.</summary>
public sealed class GameUtilities(SPrefs prefs, TrustedCalendar calendar, InternetConnection connection, Vexo_GameDelegates events)
{
    public bool IsLoggedIn => prefs.GetInt("IsLoggedIn") == 1;

    public bool IsUserIdExist => prefs.GetString(DBKeys.UserUniqueIDForDataSave).Trim() != "";

    public bool IsPurchasedNoAds => prefs.GetInt(DBKeys.NoAds_PurchasedKey) == 1;

    /// <summary>Where the player seems to be, once the game has found out.</summary>
    public string? DetectedCountry { get; set; }

    public string GetCurrentCountry =>
        !string.IsNullOrWhiteSpace(DetectedCountry) ? DetectedCountry : prefs.GetString(DBKeys.Country, DBKeys.DefaultCountry);

    /// <summary>Up to the last second of the game's present day.</summary>
    public TimeSpan RemainingTimeInDay => calendar.Now.Date.AddSeconds(24 * 60 * 60 - 1) - calendar.Now;

    /// <summary>As in 03/2025.</summary>
    public string GetJoinDate => calendar.Now.ToString("MM/yyyy", CultureInfo.InvariantCulture);

    public void SetLogin() => prefs.SetInt("IsLoggedIn", 1);

    public void SetLogout() => prefs.SetInt("IsLoggedIn", 0);

    /// <summary>Whether the player is online and signed in. If not, a toast says what is missing.</summary>
    public bool CanDoOnlineAction()
    {
        if (connection.IsInternetOff) events.ShowToastMessage.Raise("Please Check Your Internet Connection!");
        else if (!IsLoggedIn) events.ShowToastMessage.Raise("Please log-In first!");
        else return true;
        return false;
    }

    /// <summary>Whether two moments mean the same round of an event: they may lie 26 hours apart.</summary>
    public static bool IsEqual(DateTime one, DateTime other) => (one - other).Duration() <= TimeSpan.FromHours(26);

    public static bool IsBot(string? userId) => string.IsNullOrEmpty(userId) || userId.StartsWith(DBKeys.BotUserID, StringComparison.Ordinal);
}
