using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PlayerData;

/// <summary>Small questions about the player and the day that many rooms ask.</summary>
public sealed partial class GameUtilities(
    SPrefs prefs, Vexo_ServerTimeCheckController calendar, InternetConnection connection, CloudInit cloud, Vexo_GameDelegates events,
    GameOptions options)
{
    public const string GuestID = "Guest";
    public const string OfflineMessage = "Please Check Your Internet Connection!";

    /// <inheritdoc cref="GetRewardPostFix"/>
    public const string rewardTimePostFix = "m";

    private const long LittleMemory = 100 << 20;

    /// <summary>Of the game, as in 1.2.3.</summary>
    public static string Version => typeof(GameUtilities).Assembly.GetName().Version!.ToString(3);

    public bool IsInternetOff => connection.IsInternetOff;

    /// <summary>Set by the room of friends. Without it the player has none.</summary>
    public IFriends? Friends { get; set; }

    /// <summary>The middle between the player's shortest and longest sitting, in seconds: the pace of made-up rivals.</summary>
    public int BotScoreIncreaseBaseTimer => (prefs.GetInt("MinPlayTimeKey") + prefs.GetInt("MaxPlayTimeKey")) / 2;

    // How the advertisements of this run stand: 0 not known yet, 1 loaded, 2 failed or given up.
    public int StartBannerAdStatus { get; set; }
    public int StartAppOpenAdStatus { get; set; }
    public int BannerAdStatus { get; set; }

    /// <summary>Seconds until the bubble offers an advertisement.</summary>
    public float BubbleAdTime { get; set; } = 10;

    /// <summary>For a store that takes its time: it says so here, and no advertisement comes between.</summary>
    public bool IsPurchaseRunning { get; set; }

    public bool IsLoggedIn => prefs.GetInt(TeamChatModuleCommonStringKeys.IsLoggedIn) == 1;

    public bool IsPurchasedNoAds => prefs.GetInt(DBKeys.NoAds_PurchasedKey) == 1;

    /// <summary>Where the player seems to be, once the game has found out.</summary>
    public string? DetectedCountry { get; set; }

    public string GetCurrentCountry =>
        !string.IsNullOrWhiteSpace(DetectedCountry) ? DetectedCountry : prefs.GetString(DBKeys.Country, DBKeys.DefaultCountry);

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

    public static RewardDataType ConvertToRewardData(InboxRewardDataType gift) => new(gift.SelectRewardType, gift.Amount);

    public static List<RewardDataType> ConvertToRewardDataTypeList(IEnumerable<InboxRewardDataType> gifts) =>
        [.. gifts.Select(ConvertToRewardData)];

    /// <summary>
    /// Whether two moments mean the same round of an event. They need not be equal: up to 26 hours may lie between them, as between the
    /// same midnight in two time zones.
    /// </summary>
    public static bool IsEqual(long ticks, long otherTicks) => Math.Abs((decimal)ticks - otherTicks) <= 26 * TimeSpan.TicksPerHour;

    /// <inheritdoc cref="IsEqual(long, long)"/>
    public static bool IsEqual(long ticks, DateTime other) => IsEqual(ticks, other.Ticks);

    /// <summary>What stands behind the amount of a reward in the inbox, among the quests and in the gift of the day.</summary>
    public static string GetRewardPostFix(RewardTypes kind) => kind.IsMinutes() ? rewardTimePostFix : "";

    public static float RoundToDigits(float value, int digits) => MathF.Round(value, digits, MidpointRounding.ToEven);

    /// <summary>Whether so little memory is free that nothing more should be loaded.</summary>
    public bool CheckIsNotEnoughtMemory()
    {
        var machine = options.ReadMachine();
        options.Log.Debug($"Available Memory: {machine.AvailableMemory}\nTotal Memory: {machine.TotalMemory}");
        return machine is { TotalMemory: > 0, AvailableMemory: <= LittleMemory };
    }
}
