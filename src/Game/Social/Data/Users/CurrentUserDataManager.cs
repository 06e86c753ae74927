using System.Globalization;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// Keeps the player's record and his store in step. The store is the truth for his progress and his choices, but for what another device
/// of his has changed meanwhile.
/// </summary>
public sealed partial class CurrentUserDataManager(SocialData social)
{
    /// <summary>The player as a row of a list shows him before he has signed in.</summary>
    public LBUserDetail DefaultUser => new()
    {
        AvtarPic = Prefs.GetInt(DBKeys.AvtarKey),
        AvtarFrame = Prefs.GetInt(DBKeys.FrameKey),
        DisplayName = Prefs.GetString(DBKeys.Login_UserName, "Player Name"),
    };

    private SPrefs Prefs => social.Prefs;

    private LBUserDetail User => social.CurrentUser.User;

    /// <summary>The key of the name that the cloud has last told this device. Each host has a record of its own.</summary>
    private string LastName => $"NameInRecord {social.Game.Cloud.HostName}";

    /// <summary>By <see cref="IsUpdateRequireWithLocalDB"/>, to be kept once it is written.</summary>
    internal LastSaid? Said { get; private set; }

    /// <summary>When the player has last asked a chat for lives, on whichever device, in ticks.</summary>
    /// <param name="key">Of the store. A tester's 0 there outweighs the record.</param>
    /// <param name="recorded">As his record has it.</param>
    public static long LastRequest(GameRoot game, string key, long recorded)
    {
        if (!long.TryParse(game.SPrefs.GetString(key), CultureInfo.InvariantCulture, out var stored) || stored < 0) stored = -1;
        return stored != 0 && recorded > stored && recorded <= game.Calendar.Now.Ticks ? recorded : Math.Max(0, stored);
    }

    /// <summary>Copies the store into the record. True when the record has something to write.</summary>
    public bool IsUpdateRequireWithLocalDB()
    {
        var user = User;
        var said = Said = new(Prefs, social.Game.Cloud.HostName, user);
        user.ReachLevel = said.OfLevel(social.Game.MyDB.CurrentLevel, user);
        user.AvtarPic = said.OfChoice(DBKeys.AvtarKey, Prefs.GetInt(DBKeys.AvtarKey, user.AvtarPic), user.AvtarPic);
        user.AvtarFrame = said.OfChoice(DBKeys.FrameKey, Prefs.GetInt(DBKeys.FrameKey, user.AvtarFrame), user.AvtarFrame);
        user.DailyLeaderBoardScore = Prefs.GetInt(DBKeys.DailyLeaderBoardScore);
        user.DailyLeaderBoardDate = Ticks(DBKeys.DailyLeaderBoardDate) ?? user.DailyLeaderBoardDate;
        user.WeeklyLeaderBoardScore = Prefs.GetInt(DBKeys.WeeklyLeaderBoardScore);
        user.WeeklyLeaderBoardDate = Ticks(DBKeys.WeeklyLeaderBoardDate) ?? user.WeeklyLeaderBoardDate;
        if (string.IsNullOrWhiteSpace(Prefs.GetString(DBKeys.Login_UserName))) Prefs.SetString(DBKeys.Login_UserName, MakeName());
        user.DisplayName = Prefs.GetString(DBKeys.Login_UserName);
        CheckForCommonPass(said);
        user.IsVIP = said.Of(OfToday(nameof(user.IsVIP)), social.IsVip?.Invoke() ?? user.IsVIP, user.IsVIP);
        user.GlobalLifetime = LastRequest(social.Game, TeamChatModuleCommonStringKeys.AskHeart_TimerGlobalChat, user.GlobalLifetime);
        user.TeamLifeTime = LastRequest(social.Game, TeamChatModuleCommonStringKeys.AskHeart_Timer, user.TeamLifeTime);
        user.PlaymateLifetime = LastRequest(social.Game, TeamChatModuleCommonStringKeys.AskHeart_TimerPrivateChat, user.PlaymateLifetime);
        user.UserZodiacSign = said.OfChoice(DBKeys.ZodiacSigns, Prefs.GetInt(DBKeys.ZodiacSigns), user.UserZodiacSign);
        user.UserBio = said.OfChoice(DBKeys.SloganKey, Prefs.GetString(DBKeys.SloganKey), user.UserBio);
        user.Country = social.Country;
        user.Gender = said.OfChoice(DBKeys.Gender, Prefs.GetString(DBKeys.Gender, user.Gender), user.Gender);
        user.TeamTournamentScore = Prefs.GetInt(DBKeys.TeamTournamentScore);
        user.TeamTournamentScoreUpdatedDate = Ticks(DBKeys.TeamTournamentScore_Date) ?? user.TeamTournamentScoreUpdatedDate;
        user.TeamTreasureScore = Prefs.GetInt(DBKeys.TeamTreasureScore);
        user.TeamTreasureScoreUpdateDate = Ticks(DBKeys.TeamTreasureScore_Date) ?? user.TeamTreasureScoreUpdateDate;
        if (Prefs.GetString(DBKeys.GoogleProfileUrl).Trim() is not "" and var picture) user.ProfilePicURL = picture;
        if (Prefs.GetString(DBKeys.AccountEmail) is not "" and var email) user.EmailId = email;
        return user.HasChanges;
    }

    /// <summary>What the player has earned on another device comes into this one's store.</summary>
    public void SetCurrentUserIntegerKeysOnLocal() => Prefs.InOneWrite(() =>
    {
        var me = User;
        TakeScore(me.TeamTournamentScore, DBKeys.TeamTournamentScore, me.TeamTournamentScoreUpdatedDate, DBKeys.TeamTournamentScore_Date);
        TakeScore(me.TeamTreasureScore, DBKeys.TeamTreasureScore, me.TeamTreasureScoreUpdateDate, DBKeys.TeamTreasureScore_Date);
        TakeFromOtherDevices(me);
    });

    /// <summary>Comes before whatever is written, or a device that has stood open would undo what was done on another meanwhile.</summary>
    /// <param name="said">The player's record as the cloud has it.</param>
    /// <param name="known">As this device had it until now; null when it has just been loaded.</param>
    internal void TakeFromOtherDevices(LBUserDetail said, LBUserDetail? known = null) => Prefs.InOneWrite(() =>
    {
        TakeScore(said.DailyLeaderBoardScore, DBKeys.DailyLeaderBoardScore, said.DailyLeaderBoardDate, DBKeys.DailyLeaderBoardDate);
        TakeScore(said.WeeklyLeaderBoardScore, DBKeys.WeeklyLeaderBoardScore, said.WeeklyLeaderBoardDate, DBKeys.WeeklyLeaderBoardDate);
        var isEcho = Equals(known?.Known(LBUserDetail.DisplayName_Path), said.DisplayName);
        // The deletion may yet fail.
        if (!said.IsDeleted) TakeName(said.DisplayName, isEcho);
    });

    /// <summary>Points stay with the team. The events' records are left to the events, which first put by what they owe.</summary>
    internal void DeleteTeamEventData() => Prefs.InOneWrite(() =>
    {
        social.Events?.DeleteEventKeys(DBKeys.TeamTournamentEvent, true, true);
        social.Events?.DeleteEventKeys(DBKeys.TeamTreasureEvent, true, true);
        Prefs.DeleteKey(DBKeys.TeamTreasureScore);
        Prefs.DeleteKey(DBKeys.TeamTournamentScore);
    });

    internal string MakeName(string stem = "User") => MadeUpName.Make(social.Dice, stem);

    /// <summary>The frame goes with the pass.</summary>
    private void CheckForCommonPass(LastSaid said)
    {
        if (social.IsSeasonPassPurchased?.Invoke() is not { } isBought) return;
        isBought = said.Of(OfToday(nameof(User.IsPurchasedRiveZura)), isBought, User.IsPurchasedRiveZura);
        if (User.IsPurchasedRiveZura == isBought) return;
        User.IsPurchasedRiveZura = isBought;
        if (!isBought) Prefs.SetInt(DBKeys.FrameKey, User.AvtarFrame = 0);
    }

    /// <summary>A pass runs out by itself, so each day the store says anew whether there is one.</summary>
    private string OfToday(string pass) => $"{pass} {social.Today}";

    /// <summary>
    /// A name has no date: one that the cloud did not have before was chosen elsewhere, and stands unless another was chosen here.
    /// </summary>
    /// <param name="isEcho">This device has given the record that name, or has heard it before. Another may have been chosen since.</param>
    private void TakeName(string said, bool isEcho)
    {
        if (string.IsNullOrWhiteSpace(said)) return;
        // Earlier versions kept one name for all hosts.
        var before = Prefs.GetString(LastName, Prefs.GetString("NameInRecord"));
        var mine = PlayerText.Clean(Prefs.GetString(DBKeys.Login_UserName), PlayerText.LongestName);
        if (before == "" || mine == "" || (mine == before && !isEcho)) Prefs.SetString(DBKeys.Login_UserName, said);
        Prefs.SetString(LastName, said);
    }

    // A score of an earlier day or period must not pass for a later one's.
    private void TakeScore(int score, string key, long date, string dateKey)
    {
        var stored = Ticks(dateKey) ?? 0;
        if (date < stored || date > social.Game.Calendar.Now.Ticks) return;
        if (stored != 0 && date > stored) Prefs.SetInt(key, score);
        else SetGreaterIntKey(score, key);
        Prefs.SetString(dateKey, date.ToString(CultureInfo.InvariantCulture));
    }

    private void SetGreaterIntKey(int ServerValue, string LocalKeyName)
    {
        if (Prefs.GetInt(LocalKeyName) < ServerValue) Prefs.SetInt(LocalKeyName, ServerValue);
    }

    private long? Ticks(string key) => long.TryParse(Prefs.GetString(key), CultureInfo.InvariantCulture, out var ticks) ? ticks : null;
}
