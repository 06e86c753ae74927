using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PlayerData;

/// <summary>Small questions about the player and the day that many rooms ask.</summary>
public sealed class GameUtilities(
    SPrefs prefs, Vexo_ServerTimeCheckController calendar, InternetConnection connection, CloudInit cloud, Vexo_GameDelegates events,
    GameOptions options)
{
    public const string GuestID = "Guest";
    public const string OfflineMessage = "Please Check Your Internet Connection!";

    private const long LittleMemory = 100 << 20;

    /// <summary>Of the game, as in 1.2.3.</summary>
    public static string Version => typeof(GameUtilities).Assembly.GetName().Version!.ToString(3);

    public DateTime Now => calendar.Now;

    public string GetDataEntryDateString => Timers.Text(Now);

    public bool IsInternetOff => connection.IsInternetOff;

    /// <summary>Online, but the services are not up yet.</summary>
    public bool IsSlowInternet => !IsInternetOff && !cloud.IsInitDone;

    /// <summary>Set by the room of friends. Without it the player has none.</summary>
    public IFriends? Friends { get; set; }

    /// <summary>The middle between the player's shortest and longest sitting, in seconds: the pace of made-up rivals.</summary>
    public int BotScoreIncreaseBaseTimer => (prefs.GetInt("MinPlayTimeKey") + prefs.GetInt("MaxPlayTimeKey")) / 2;

    // How the advertisements of this run stand: 0 not known yet, 1 loaded, 2 failed or given up.
    public int StartBannerAdStatus { get; set; }
    public int StartInterstialAdStatus { get; set; }
    public int StartAppOpenAdStatus { get; set; }
    public int BannerAdStatus { get; set; }

    public bool isStartingFlowAdsShowed { get; set; }

    /// <summary>Seconds until the bubble offers an advertisement.</summary>
    public float BubbleAdTime { get; set; } = 10;

    /// <summary>For a store that takes its time: it says so here, and no advertisement comes between.</summary>
    public bool IsPurchaseRunning { get; set; }

    public bool IsLoggedIn => prefs.GetInt(TeamChatModuleCommonStringKeys.IsLoggedIn) == 1;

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

    public void SetLogin() => prefs.SetInt(TeamChatModuleCommonStringKeys.IsLoggedIn, 1);

    public void SetLogout() => prefs.SetInt(TeamChatModuleCommonStringKeys.IsLoggedIn, 0);

    /// <summary>Whether the player is online and signed in. If not, a toast says what is missing.</summary>
    public bool CanDoOnlineAction()
    {
        if (connection.IsInternetOff) events.ShowToastMessage.Raise(OfflineMessage);
        else if (!IsLoggedIn) events.ShowToastMessage.Raise("Please log-In first!");
        else return true;
        return false;
    }

    public bool IsUserMyFriend(string id) => Friends?.IsUserMyFriend(id) == true;

    /// <summary>The player has asked that one to be his friend.</summary>
    public bool IsSentRequest(string id) => Friends?.IsSentRequest(id) == true;

    public bool IsHaveRequestFrom(string id) => Friends?.IsHaveRequestFrom(id) == true;

    /// <summary>Whether two made-up rivals are of one kind and play alike.</summary>
    public static bool IsDataEqual(BaseBotInitializationData one, BaseBotInitializationData other) => one == other;

    public static RewardDataType ConvertToRewardData(InboxRewardDataType gift) => new(gift.SelectRewardType, gift.Amount);

    public static List<RewardDataType> ConvertToRewardDataTypeList(IEnumerable<InboxRewardDataType> gifts) =>
        [.. gifts.Select(ConvertToRewardData)];

    /// <summary>
    /// Whether two moments mean the same round of an event. They need not be equal: up to 26 hours may lie between them, as between the
    /// same midnight in two time zones.
    /// </summary>
    public static bool IsEqual(long ticks, long otherTicks) => Math.Abs((decimal)ticks - otherTicks) <= 26 * TimeSpan.TicksPerHour;

    /// <inheritdoc cref="IsEqual(long, long)"/>
    public static bool IsEqual(DateTime one, DateTime other) => IsEqual(one.Ticks, other.Ticks);

    /// <inheritdoc cref="IsEqual(long, long)"/>
    public static bool IsEqual(long ticks, DateTime other) => IsEqual(ticks, other.Ticks);

    /// <inheritdoc cref="IsEqual(long, long)"/>
    public static bool IsEqual(DateTime one, long ticks) => IsEqual(one.Ticks, ticks);

    public static bool IsDateFormat(string text) => Timers.Parse(text) is not null;

    /// <summary>What stands behind the amount of a reward.</summary>
    public static string GetRewardPostFix(RewardTypes kind) => kind.IsMinutes() ? "m" : "";

    public static float RoundToDigits(float value, int digits) => MathF.Round(value, digits, MidpointRounding.ToEven);

    /// <summary>As in 0C2A71.</summary>
    public static string ColorToHex(Colour colour) => $"{colour.Red:X2}{colour.Green:X2}{colour.Blue:X2}";

    public static Colour HexToColor(string hex) => Colour.Of(hex.Replace("0x", "").Replace("#", ""));

    public static bool IsBot(string? userId) =>
        string.IsNullOrEmpty(userId) || userId.StartsWith(DBKeys.BotUserID, StringComparison.Ordinal);

    /// <summary>Whether so little memory is free that nothing more should be loaded.</summary>
    public bool CheckIsNotEnoughtMemory()
    {
        var machine = options.ReadMachine();
        options.Log.Debug($"Available Memory: {machine.AvailableMemory}\nTotal Memory: {machine.TotalMemory}");
        return machine is { TotalMemory: > 0, AvailableMemory: <= LittleMemory };
    }

    /// <summary>What goes with the report of a problem.</summary>
    public OrderedDictionary<string, string> GetDeviceDetails(string issue)
    {
        var machine = options.ReadMachine();
        return new()
        {
            ["Version"] = Version,
            ["DeviceID"] = machine.Id,
            ["ISTester"] = options.IsTester ? "1" : "0",
            ["DeviceName"] = machine.Name,
            ["DeviceModel"] = machine.Model,
            ["Issue"] = issue,
            ["AvailableMemory"] = $"{machine.AvailableMemory}",
            ["TotalMemory"] = $"{machine.TotalMemory}",
            ["AdsPlatForm"] = "Bakery",
        };
    }
}
