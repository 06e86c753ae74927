using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PlayerData;

// Members that nothing calls. The rest of each class is in its own file.

public static partial class DBKeys
{
    public const string LevelNumberOfAttempts = nameof(LevelNumberOfAttempts);
    public const string TipLevel = nameof(TipLevel);
    public const string LifeTimer = nameof(LifeTimer);
    public const string DataKey = "DataKey_";
    public const string GrannyMission = "GrannyMissiomEvent";
    public const string ChristmasOfferLastShowedLevel = "christmasOfferLastShowedLevel";
    public const string BotUserID = "BotUser";
    public const string SantasTreasuryEvent = nameof(SantasTreasuryEvent);
    public const string IsPiggyBankDisplayed = "IsMinigameShowen";
    public const string IsSaleOfferDisplayed = nameof(IsSaleOfferDisplayed);
    public const string TotalLivesCanCollect = nameof(TotalLivesCanCollect);
    public const string isWelcomeRewardCollected = nameof(isWelcomeRewardCollected);
    public const string notificationData = nameof(notificationData);
    public const string lastAutoOpenedMonthlyOffer = nameof(lastAutoOpenedMonthlyOffer);
    public const string SeceratHatCoalHint = nameof(SeceratHatCoalHint);
    public const string AdToggle = nameof(AdToggle);
    public const string EmailEntrysForDBDocument = nameof(EmailEntrysForDBDocument);
    public const string TotalAdImpression = nameof(TotalAdImpression);
    public const string TotalRewardWatchedCounter = nameof(TotalRewardWatchedCounter);
    public const int VersionNumberStatic = 0;
    public const string StoryEpisodeNo = nameof(StoryEpisodeNo);
    public const string TileMatchLevel = nameof(TileMatchLevel);
    public const string FIRST_SCENE = "FirstScene";
    public const string SECOND_SCENE = "SecondScene";
    public const string LEVEL_SCENE = "LevelScene";
    public const string MATCH3_SCENE = "Match3Scene";
}

public sealed partial class GameUtilities
{
    public int StartInterstialAdStatus { get; set; }
    public bool isStartingFlowAdsShowed { get; set; }
    public DateTime Now => calendar.Now;
    public string GetDataEntryDateString => Timers.Text(Now);

    /// <summary>Whether the game is online but the services are not ready yet.</summary>
    public bool IsSlowInternet => !IsInternetOff && !cloud.IsInitDone;

    public bool IsUserIdExist => prefs.GetString(DBKeys.UserUniqueIDForDataSave).Trim() != "";

    /// <summary>The time until the last second of the current day.</summary>
    public TimeSpan RemainingTimeInDay => calendar.Now.Date.AddSeconds(24 * 60 * 60 - 1) - calendar.Now;

    /// <summary>Whether two simulated rivals have the same settings.</summary>
    public static bool IsDataEqual(BaseBotInitializationData one, BaseBotInitializationData other) => one == other;

    /// <inheritdoc cref="IsEqual(long, long)"/>
    public static bool IsEqual(DateTime one, DateTime other) => IsEqual(one.Ticks, other.Ticks);

    /// <inheritdoc cref="IsEqual(long, long)"/>
    public static bool IsEqual(DateTime one, long ticks) => IsEqual(one.Ticks, ticks);

    public static bool IsDateFormat(string? text) => DateTime.TryParse(text, CultureInfo.InvariantCulture, out _);

    /// <summary>The colour in the form 0C2A71.</summary>
    public static string ColorToHex(Colour colour) => $"{colour.Red:X2}{colour.Green:X2}{colour.Blue:X2}";

    public static Colour HexToColor(string hex) => Colour.Of(hex.Replace("0x", "").Replace("#", ""));

    /// <summary>Whether the id belongs to a simulated rival. A missing id counts as one.</summary>
    public static bool IsBot(string? userId) =>
        string.IsNullOrEmpty(userId) || userId.StartsWith(DBKeys.BotUserID, StringComparison.Ordinal);

    /// <summary>The details that are sent with a problem report.</summary>
    public OrderedDictionary<string, string> GetDeviceDetails(string issue)
    {
        var device = options.ReadDevice();
        return new()
        {
            ["Version"] = Version,
            ["DeviceID"] = device.Id,
            ["ISTester"] = options.IsTester ? "1" : "0",
            ["DeviceName"] = device.Name,
            ["DeviceModel"] = device.Model,
            ["Issue"] = issue,
            ["AvailableMemory"] = $"{device.AvailableMemory}",
            ["TotalMemory"] = $"{device.TotalMemory}",
            ["AdsPlatForm"] = "Bakery",
        };
    }
}

public sealed partial class MyDB
{
    public bool InAppOverRide { get; set; }

    public bool IsDefaultLangaugeSet
    {
        get => prefs.GetInt(DBKeys.IsDefaultLanguageSet) == 1;
        set => prefs.SetInt(DBKeys.IsDefaultLanguageSet, value ? 1 : 0);
    }

    public string GetStringData(string key, string defaultValue = "") => prefs.HasKey(key) ? prefs.GetString(key) : defaultValue;
    public float GetFloatData(string key) => prefs.GetFloat(key);
    public void SETDATA(string key, float value) => prefs.SetFloat(key, value);
    public void SETDATA(string key, string value) => prefs.SetString(key, value);

    /// <summary>The booster whose stock is stored under this key. <see cref="RewardTypes.Coal"/> for any other key.</summary>
    public static RewardTypes GetBoosterType(string key) =>
        Booster.All.FirstOrDefault(booster => StockKeys[booster.Reward] == key)?.Reward ?? RewardTypes.Coal;

    public bool IsTimerNull(string key) => timers.End(key) is null;

    /// <summary>A timer that was never set has not expired.</summary>
    public bool IsTimerExpired(string key) => timers.End(key) <= calendar.Now;

    /// <summary>Deletes everything and starts as a new player, in one write.</summary>
    public void ResetDatabase() => prefs.InOneWrite(() =>
    {
        var before = StockKeys.Keys.ToDictionary(kind => kind, GetRewardData);
        prefs.DeleteAll();
        FirstRun.Begin(prefs, balance, variables.FreeBoosterAmount, calendar.Now);
        prefs.AfterWrite(() =>
        {
            foreach (var (kind, amount) in before) RaiseAmountChange(kind, GetRewardData(kind), amount);
            Enum.GetNames<TimerKeys>().ForEach(timers.UpdateTimer.Raise);
        });
    });

    public static RewardTypes GetRandomAny(IReadOnlyList<RewardTypes> kinds, Dice dice) => dice.Pick(kinds);

    /// <summary>Plays no animation, and only calls <paramref name="then"/>.</summary>
    public static void PlayCardCollectionAnimation(Action? then) => then?.Invoke();

    public bool IsFreeBooster(RewardTypes kind) => availableFreeBoosters.Contains(kind);
    public void OnUseFreeBooster(RewardTypes kind) => availableFreeBoosters.Remove(kind);
}

public sealed partial class Timers
{
    /// <summary>The time left, for callers that poll every second. The text contains only minutes and seconds.</summary>
    public (string Text, bool IsFinished, (int Days, int Hours, int Minutes, int Seconds) Left) GetTimer(string key)
    {
        if (prefs.GetString(key) == "") return ("00", true, default);
        if (End(key) is not { } end) return ("", true, default);
        var now = calendar.Now;
        var left = end > now ? DateSubstractor.GetTimeFromTwoDates(end, now) : default;
        return ($"{TimerTexts.FormatDuration(left.Minutes, left.Seconds)} ", left == default, left);
    }

    public void ResetTimer(string key) => prefs.DeleteKey(key);

    /// <summary>
    /// Follows a stored timer until <paramref name="life"/> ends, even if the timer gets another end or is set again after it was over.
    /// </summary>
    /// <param name="over">Called when the timer ends, or at once if it is not running.</param>
    /// <param name="tick">Called every second with the time left.</param>
    /// <param name="deleteTimerOnComplete">Deletes the stored end after <paramref name="over"/>, unless that has set a new one.</param>
    public Vexo_BaseTimer RunTimer(
        string key, Life life, Action? over = null, Action<TimeSpan>? tick = null, bool deleteTimerOnComplete = true)
    {
        var timer = new Vexo_BaseTimer(calendar, clock, log, life, Complete, tick);
        UpdateTimer.Listen(changed =>
        {
            if (changed == key) UpdateTargetDate();
        }, timer.Life);
        UpdateTargetDate();
        return timer;

        void UpdateTargetDate()
        {
            // Read first, because Left deletes an unreadable end.
            var text = prefs.GetString(key);
            var isUnreadable = text != "" && Parse(text) is null;
            var left = Left(key);
            if (left > TimeSpan.Zero) timer.UpdateTimeSpan(left);
            else if (isUnreadable) timer.StopTimer();
            else timer.TimerCompleted();
        }

        void Complete()
        {
            over?.Invoke();
            if (deleteTimerOnComplete && Left(key) == TimeSpan.Zero) ResetTimer(key);
        }
    }
}

public sealed partial class TutorialManager
{
    public void ResetTutorial(TutorialDataType tutorial)
    {
        var finished = Read();
        if (finished.Remove(tutorial.ToString())) Write(finished);
    }
}

public sealed partial class Vexo_BaseTimer
{
    public bool IsRunning => routine is { IsRunning: true };
}

public static partial class DocumentPaths
{
    public const string GetLeveMoveCollection = $"{GetLBLeaderBoardDocument}/{LBMovesList}";
    public const string GetStartTournamentAllUsers = $"{AllStarPlayers}/Users";
    public const string GetMapBundleDataPath = $"{BundleRoot}/MapBundle";
    public const string GetTesterMapBundleDataPath = $"{BundleRoot}/TesterMapBundle";
    public const string GetLevelBundleDataPath = $"{BundleRoot}/LevelBundle";
    public const string GetTesterLevelBundleDataPath = $"{BundleRoot}/TesterLevelBundle";
    private const string LBMovesList = "MoveList";
    private const string BundleRoot = "AssetBundle";
    private const string AllStarPlayers = $"{GetLBStartTournamentPath}/AllLBStartTournamentUsers";
    public static string GetStartTournamentUser(string userId) => In(GetStartTournamentAllUsers, userId);
    public static string GetStartTournamentUser(string userId, int number) => In($"{AllStarPlayers}/StartLeaqueID_{number}", userId);
}

public static partial class TeamChatModuleCommonStringKeys
{
    public const string AskTeamMate_TimerGlobalChat = nameof(AskTeamMate_TimerGlobalChat);
    public const string User_Heart = DBKeys.LifeStorage;
    public const string User_Coins = DBKeys.CoinsStorage;
    public const string User_Diamonds = "GameTotalDiamonds";
    public const string Login_State = nameof(Login_State);
    public const string User_ReachLevel = nameof(User_ReachLevel);
    public const string User_ReachTrophies = nameof(User_ReachTrophies);
    public const string OfflineStoredUsers = nameof(OfflineStoredUsers);
    public const string OfflineStoredTeams = nameof(OfflineStoredTeams);
    public const int Default_Heart = 5;
    public const int Default_Coins = 100;
    public const int Default_Diamonds = 0;
    public const int Default_ReachLevel = 10;
    public const int Default_Trophies = 0;
}
