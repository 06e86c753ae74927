using System.Globalization;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// Syncs the player's public record with <see cref="SPrefs"/>, the store on this device. The store decides on progress and settings,
/// unless another of the player's devices has changed them.
/// </summary>
public sealed partial class CurrentUserDataManager(SocialData social)
{
    /// <summary>The player's record for lists, before they have signed in.</summary>
    public LBUserDetail DefaultUser => new()
    {
        AvtarPic = Prefs.GetInt(DBKeys.AvtarKey),
        AvtarFrame = Prefs.GetInt(DBKeys.FrameKey),
        DisplayName = Prefs.GetString(DBKeys.Login_UserName, "Player Name"),
    };

    private SPrefs Prefs => social.Prefs;

    private LBUserDetail User => social.CurrentUser.User;

    /// <summary>The key of the name that this device last read from the record. Each host has its own record.</summary>
    private string LastReadNameKey => $"NameInRecord {social.Game.Cloud.HostName}";

    /// <summary>
    /// The values from the last <see cref="IsUpdateRequireWithLocalDB"/>. Call <see cref="LastWritten.Remember"/> once the cloud has them.
    /// </summary>
    internal LastWritten? WrittenValues { get; private set; }

    /// <summary>The time at which the player last asked a chat for lives, on any device, in ticks.</summary>
    /// <param name="key">The key in the store.</param>
    /// <param name="recorded">The time in the player's record.</param>
    public static long LastRequest(GameRoot game, string key, long recorded)
    {
        var isStored = long.TryParse(game.SPrefs.GetString(key), CultureInfo.InvariantCulture, out var stored);
        var isResetByTester = isStored && stored == 0;
        if (isResetByTester) return 0;
        stored = Math.Max(0, stored);
        // The clock of another device may be wrong.
        var isInFuture = recorded > game.Calendar.Now.Ticks;
        return isInFuture ? stored : Math.Max(stored, recorded);
    }

    /// <summary>Copies the store into the record. Returns whether the record has changes to write.</summary>
    public bool IsUpdateRequireWithLocalDB()
    {
        var user = User;
        var inCloud = user.WithoutChanges();
        var written = new LastWritten(social, inCloud);
        WrittenValues = written;
        // Of, OfChoice and OfLevel choose between the store's value and the cloud's.
        user.ReachLevel = written.OfLevel(social.Game.MyDB.CurrentLevel, inCloud.ReachLevel);
        user.AvtarPic = written.OfChoice(DBKeys.AvtarKey, Prefs.GetInt(DBKeys.AvtarKey, inCloud.AvtarPic), inCloud.AvtarPic);
        user.AvtarFrame = written.OfChoice(DBKeys.FrameKey, Prefs.GetInt(DBKeys.FrameKey, inCloud.AvtarFrame), inCloud.AvtarFrame);
        user.DailyLeaderBoardScore = Prefs.GetInt(DBKeys.DailyLeaderBoardScore);
        user.DailyLeaderBoardDate = Ticks(DBKeys.DailyLeaderBoardDate) ?? user.DailyLeaderBoardDate;
        user.WeeklyLeaderBoardScore = Prefs.GetInt(DBKeys.WeeklyLeaderBoardScore);
        user.WeeklyLeaderBoardDate = Ticks(DBKeys.WeeklyLeaderBoardDate) ?? user.WeeklyLeaderBoardDate;
        if (string.IsNullOrWhiteSpace(Prefs.GetString(DBKeys.Login_UserName))) Prefs.SetString(DBKeys.Login_UserName, MakeName());
        user.DisplayName = Prefs.GetString(DBKeys.Login_UserName);
        // The record always gets the store's name. This only notes the name and the time of its change.
        written.Of(DBKeys.Login_UserName, user.DisplayName, inCloud.DisplayName);
        CheckForCommonPass(written, inCloud);
        user.IsVIP = written.Of(nameof(user.IsVIP), social.IsVip?.Invoke() ?? inCloud.IsVIP, inCloud.IsVIP, social.Today);
        user.GlobalLifetime = LastRequest(social.Game, TeamChatModuleCommonStringKeys.AskHeart_TimerGlobalChat, user.GlobalLifetime);
        user.TeamLifeTime = LastRequest(social.Game, TeamChatModuleCommonStringKeys.AskHeart_Timer, user.TeamLifeTime);
        user.PlaymateLifetime = LastRequest(social.Game, TeamChatModuleCommonStringKeys.AskHeart_TimerPrivateChat, user.PlaymateLifetime);
        user.UserZodiacSign = written.OfChoice(DBKeys.ZodiacSigns, Prefs.GetInt(DBKeys.ZodiacSigns), inCloud.UserZodiacSign);
        user.UserBio = written.OfChoice(DBKeys.SloganKey, Prefs.GetString(DBKeys.SloganKey), inCloud.UserBio);
        user.Country = social.Country;
        user.Gender = written.OfChoice(DBKeys.Gender, Prefs.GetString(DBKeys.Gender, inCloud.Gender), inCloud.Gender);
        user.TeamTournamentScore = Prefs.GetInt(DBKeys.TeamTournamentScore);
        user.TeamTournamentScoreUpdatedDate = Ticks(DBKeys.TeamTournamentScore_Date) ?? user.TeamTournamentScoreUpdatedDate;
        user.TeamTreasureScore = Prefs.GetInt(DBKeys.TeamTreasureScore);
        user.TeamTreasureScoreUpdateDate = Ticks(DBKeys.TeamTreasureScore_Date) ?? user.TeamTreasureScoreUpdateDate;
        if (Prefs.GetString(DBKeys.GoogleProfileUrl).Trim() is not "" and var picture) user.ProfilePicURL = picture;
        if (Prefs.GetString(DBKeys.AccountEmail) is not "" and var email) user.EmailId = email;
        user.FieldTimes = written.Times;
        return user.HasChanges;
    }

    /// <summary>Copies scores and the name from the record into the store, if they come from another device.</summary>
    public void SetCurrentUserIntegerKeysOnLocal() => Prefs.InOneWrite(() =>
    {
        var me = User;
        TakeScore(me.TeamTournamentScore, DBKeys.TeamTournamentScore, me.TeamTournamentScoreUpdatedDate, DBKeys.TeamTournamentScore_Date);
        TakeScore(me.TeamTreasureScore, DBKeys.TeamTreasureScore, me.TeamTreasureScoreUpdateDate, DBKeys.TeamTreasureScore_Date);
        TakeFromOtherDevices(me);
    });

    /// <summary>
    /// Copies changes by other devices into the store. This has to run before each write, or a device that was left open would undo them.
    /// </summary>
    /// <param name="inCloud">The player's record as it is in the cloud.</param>
    /// <param name="before">The record as this device knew it before. Null if it was just loaded.</param>
    internal void TakeFromOtherDevices(LBUserDetail inCloud, LBUserDetail? before = null) => Prefs.InOneWrite(() =>
    {
        TakeScore(inCloud.DailyLeaderBoardScore, DBKeys.DailyLeaderBoardScore, inCloud.DailyLeaderBoardDate, DBKeys.DailyLeaderBoardDate);
        TakeScore(
            inCloud.WeeklyLeaderBoardScore, DBKeys.WeeklyLeaderBoardScore, inCloud.WeeklyLeaderBoardDate, DBKeys.WeeklyLeaderBoardDate);
        var isNewName = !Equals(before?.Known(LBUserDetail.DisplayName_Path), inCloud.DisplayName);
        var written = new LastWritten(social, inCloud);
        // A deleted record has a generated name, which must not replace the player's own.
        if (!inCloud.IsDeleted && !written.IsOutdated(DBKeys.Login_UserName)) TakeName(inCloud.DisplayName, isNewName, written);
    });

    /// <summary>
    /// Deletes the scores of team events when the player leaves the team, because the team keeps the points. Unpaid rewards are stored
    /// elsewhere, and stay.
    /// </summary>
    internal void DeleteTeamEventData() => Prefs.InOneWrite(() =>
    {
        social.Events?.DeleteEventKeys(DBKeys.TeamTournamentEvent, isDeleteClaimedrewards: true, hasDeleteRecord: true);
        social.Events?.DeleteEventKeys(DBKeys.TeamTreasureEvent, isDeleteClaimedrewards: true, hasDeleteRecord: true);
        Prefs.DeleteKey(DBKeys.TeamTreasureScore);
        Prefs.DeleteKey(DBKeys.TeamTournamentScore);
    });

    internal string MakeName(string stem = "User") => MadeUpName.Make(social.Dice, stem);

    /// <summary>Copies the state of the season pass. Without the pass, the player also loses its frame.</summary>
    private void CheckForCommonPass(LastWritten written, LBUserDetail inCloud)
    {
        if (social.IsSeasonPassPurchased?.Invoke() is not { } isBought) return;
        isBought = written.Of(nameof(User.IsPurchasedRiveZura), isBought, inCloud.IsPurchasedRiveZura, social.Today);
        if (User.IsPurchasedRiveZura == isBought) return;
        User.IsPurchasedRiveZura = isBought;
        if (isBought) return;
        User.AvtarFrame = 0;
        Prefs.SetInt(DBKeys.FrameKey, 0);
    }

    /// <summary>
    /// Decides between the record's name and the store's. A name that is new in the record was chosen on another device. It replaces the
    /// store's name, unless the player has chosen another one here.
    /// </summary>
    private void TakeName(string recordedName, bool isNewName, LastWritten written)
    {
        if (string.IsNullOrWhiteSpace(recordedName)) return;
        // Earlier versions kept one name for all hosts.
        var lastReadName = Prefs.GetString(LastReadNameKey, Prefs.GetString("NameInRecord"));
        var mine = PlayerText.Clean(Prefs.GetString(DBKeys.Login_UserName), PlayerText.MaxNameLength);
        var isChosenHere = mine != lastReadName && !written.Has(DBKeys.Login_UserName, mine);
        if (lastReadName == "" || mine == "" || (isNewName && !isChosenHere)) Prefs.SetString(DBKeys.Login_UserName, recordedName);
        Prefs.SetString(LastReadNameKey, recordedName);
    }

    // A score from an earlier day or period must not count for a later one.
    private void TakeScore(int score, string key, long date, string dateKey)
    {
        var storedDate = Ticks(dateKey) ?? 0;
        if (date < storedDate || date > social.Game.Calendar.Now.Ticks) return;
        var isStoredScoreOutdated = storedDate != 0 && storedDate < date;
        if (isStoredScoreOutdated) Prefs.SetInt(key, score);
        else SetGreaterIntKey(score, key);
        Prefs.SetString(dateKey, date.ToString(CultureInfo.InvariantCulture));
    }

    private void SetGreaterIntKey(int ServerValue, string LocalKeyName)
    {
        if (Prefs.GetInt(LocalKeyName) < ServerValue) Prefs.SetInt(LocalKeyName, ServerValue);
    }

    private long? Ticks(string key) => long.TryParse(Prefs.GetString(key), CultureInfo.InvariantCulture, out var ticks) ? ticks : null;
}
