using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PlayerData;

/// <summary>Common checks on the player, the date and the device, used by many rooms.</summary>
public sealed partial class GameUtilities(
    SPrefs prefs, Vexo_ServerTimeCheckController calendar, InternetConnection connection, CloudInit cloud, Vexo_GameDelegates events,
    GameOptions options)
{
    public const string GuestID = "Guest";
    public const string OfflineMessage = "Please Check Your Internet Connection!";

    /// <summary>The unit after an amount in minutes.</summary>
    public const string rewardTimePostFix = "m";

    private const long MinFreeBytes = 100 * 1024 * 1024;

    /// <summary>The version of the game, such as 1.2.3.</summary>
    public static string Version => typeof(GameUtilities).Assembly.GetName().Version!.ToString(3);

    public bool IsInternetOff => connection.IsInternetOff;

    /// <summary>Set by the friends feature. Until then, the player has no friends.</summary>
    public IFriends? Friends { get; set; }

    /// <summary>
    /// The average of the player's shortest and longest session, in seconds. Contests store it for testers. It has no effect on the rivals.
    /// </summary>
    public int BotScoreIncreaseBaseTimer => (prefs.GetInt("MinPlayTimeKey") + prefs.GetInt("MaxPlayTimeKey")) / 2;

    // The state of this run's ads: 0 is not known yet, 1 is loaded, 2 is failed or given up.
    public int StartBannerAdStatus { get; set; }
    public int StartAppOpenAdStatus { get; set; }
    public int BannerAdStatus { get; set; }

    /// <summary>The usual pause before the home screen shows an <c>AdBubble</c>, in seconds.</summary>
    public float BubbleAdTime { get; set; } = 10;

    /// <summary>A real store would set this while a purchase takes time, so that no ad interrupts it.</summary>
    public bool IsPurchaseRunning { get; set; }

    public bool IsLoggedIn => prefs.GetInt(TeamChatModuleCommonStringKeys.IsLoggedIn) == 1;

    public bool IsPurchasedNoAds => prefs.GetInt(DBKeys.NoAds_PurchasedKey) == 1;

    /// <summary>The player's country as the game has detected it. Null until then.</summary>
    public string? DetectedCountry { get; set; }

    public string GetCurrentCountry =>
        !string.IsNullOrWhiteSpace(DetectedCountry) ? DetectedCountry : prefs.GetString(DBKeys.Country, DBKeys.DefaultCountry);

    /// <summary>The current month, such as 03/2025, for the profile of a new player.</summary>
    public string GetJoinDate => calendar.Now.ToString("MM/yyyy", CultureInfo.InvariantCulture);

    public void SetLogin() => prefs.SetInt(TeamChatModuleCommonStringKeys.IsLoggedIn, 1);

    public void SetLogout() => prefs.SetInt(TeamChatModuleCommonStringKeys.IsLoggedIn, 0);

    /// <summary>Whether the player is online and signed in. If not, a toast says what is missing.</summary>
    public bool CanDoOnlineAction()
    {
        if (!connection.IsInternetOff && IsLoggedIn) return true;
        events.ShowToastMessage.Raise(connection.IsInternetOff ? OfflineMessage : "Please log-In first!");
        return false;
    }

    public bool IsUserMyFriend(string id) => Friends?.IsUserMyFriend(id) == true;

    /// <summary>Whether the player has sent this player a friend request.</summary>
    public bool IsSentRequest(string id) => Friends?.IsSentRequest(id) == true;

    public bool IsHaveRequestFrom(string id) => Friends?.IsHaveRequestFrom(id) == true;

    public static RewardDataType ConvertToRewardData(InboxRewardDataType gift) => new(gift.SelectRewardType, gift.Amount);

    public static List<RewardDataType> ConvertToRewardDataTypeList(IEnumerable<InboxRewardDataType> gifts) =>
        [.. gifts.Select(ConvertToRewardData)];

    /// <summary>
    /// Whether two times mean the same period of an event. They may differ by up to 26 hours, as the same midnight does between two time
    /// zones.
    /// </summary>
    public static bool IsEqual(long ticks, long otherTicks) => Math.Abs((decimal)ticks - otherTicks) <= 26 * TimeSpan.TicksPerHour;

    /// <inheritdoc cref="IsEqual(long, long)"/>
    public static bool IsEqual(long ticks, DateTime other) => IsEqual(ticks, other.Ticks);

    /// <summary>The text behind the amount of a reward in the inbox, the quests and the daily gift.</summary>
    public static string GetRewardPostFix(RewardTypes kind) => kind.IsMinutes() ? rewardTimePostFix : "";

    public static float RoundToDigits(float value, int digits) => MathF.Round(value, digits, MidpointRounding.ToEven);

    /// <summary>Whether too little memory is free to load anything more.</summary>
    public bool CheckIsNotEnoughtMemory()
    {
        var device = options.ReadDevice();
        options.Log.Debug($"Available Memory: {device.AvailableMemory}\nTotal Memory: {device.TotalMemory}");
        var isKnown = device.TotalMemory > 0;
        return isKnown && device.AvailableMemory <= MinFreeBytes;
    }
}
