using System.Text.Json.Serialization;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>The public record of a player, which everybody can read. Dates of scores and times of requests are in ticks.</summary>
public sealed partial class LBUserDetail : SharedRecord<LBUserDetail>
{
    // Keys of the document's fields, for queries and for fields that are stored under another name
    public const string DisplayName_Path = nameof(DisplayName);
    public const string TeamID_Path = nameof(TeamID);
    public const string LastUpdateTime_Path = nameof(LastUpdateTime);
    public const string TeamTournamentScrore_Path = "TrmScrore";
    public const string StarTournamentScore_Path = "ReachTruck";
    public const string GlobalLifeTime_Path = "GlobalLifeTime";
    public const string PlaymateLifeTime_Path = "PlaymateLifeTime";
    public const string profileBadgeID_Path = "profileBadgeID";

    public string ID { get; set; } = "";
    public string DisplayName { get; set => field = PlayerText.Clean(value, PlayerText.MaxNameLength); } = "";
    public string EmailId { get; set; } = "";
    public string Country { get; set => field = PlayerText.Clean(value, 2 * PlayerText.MaxNameLength); } = DBKeys.DefaultCountry;
    public int ReachLevel { get; set; }
    /// <summary>Unused. The number of finished rooms is <see cref="AreaCompleted"/>.</summary>
    public int AreaComplete { get; set; }
    public string TeamID { get; set => field = value?.Trim() ?? ""; } = "";
    /// <summary>The number of the avatar. 0 is the picture of the player's account.</summary>
    public int AvtarPic { get; set; }
    public int AvtarFrame { get; set; }
    /// <summary>The number of lives sent.</summary>
    public int Help { get; set; }
    /// <summary>The number of lives received.</summary>
    public int Request { get; set; }
    public bool IsActive { get; set; } = true;
    [JsonPropertyName(TeamTournamentScrore_Path)] public int TeamTournamentScore { get; set; }
    [JsonPropertyName("LastTrmScoreUpdatedDate")] public long TeamTournamentScoreUpdatedDate { get; set; }
    [JsonPropertyName("TeamTrmScore")] public int TeamTreasureScore { get; set; }
    [JsonPropertyName("LastTeamTrmScoreUpdateDate")] public long TeamTreasureScoreUpdateDate { get; set; }
    /// <summary>Whether the player has bought this season's pass.</summary>
    public bool IsPurchasedRiveZura { get; set; }
    public string StarLeagueID { get; set; } = "";
    public string LoggedInDeviceID { get; set; } = "";
    public string ProfilePicURL { get; set => field = PlayerText.PictureAddress(value); } = "";
    public string Gender { get; set => field = PlayerText.Clean(value, PlayerText.MaxNameLength); } = "";
    public string TeamQuestPrefsDatastring { get; set; } = "";
    public int WinStreak { get; set; }
    public int AreaCompleted { get; set; }
    public string UserJoinDate { get; set => field = PlayerText.Clean(value, PlayerText.MaxNameLength); } = "";
    public int UserZodiacSign { get; set; }
    public string UserBio { get; set => field = PlayerText.Clean(value, PlayerText.MaxSloganLength); } = "";
    /// <summary>The ids of the players who have viewed the profile, separated by commas.</summary>
    public string ViewedUsers { get; set; } = "";
    public bool IsVIP { get; set; }
    public bool isPurchasedCoinPass { get; set; }
    [JsonPropertyName(profileBadgeID_Path)] public int seasonPassProfileBadgeID { get; set; }
    /// <summary>The time of the player's last activity, in seconds since 1970.</summary>
    public long LastUpdateTime { get; set; }
    public long DailyLeaderBoardDate { get; set; }
    public int DailyLeaderBoardScore { get; set; }
    public long WeeklyLeaderBoardDate { get; set; }
    public int WeeklyLeaderBoardScore { get; set; }
    [JsonPropertyName(StarTournamentScore_Path)] public int StarTournamentScore { get; set; }
    /// <summary>The time of the player's last request for lives in the chat of all players.</summary>
    [JsonPropertyName(GlobalLifeTime_Path)] public long GlobalLifetime { get; set; }
    /// <summary>The time of the player's last request for lives in the team's chat.</summary>
    public long TeamLifeTime { get; set; }
    /// <summary>The time of the player's last request for lives from friends.</summary>
    [JsonPropertyName(PlaymateLifeTime_Path)] public long PlaymateLifetime { get; set; }
    public string LightningClashPrefsDatastring { get; set; } = "";

    /// <summary>The player's points in the last few periods of each team event, for team mates who return late.</summary>
    public string TeamEventPoints { get; set; } = "";

    /// <summary>
    /// For each field that the player can change on several devices, the time of its last change. See <see cref="LastWritten"/>. These
    /// times outlast a deletion, or the player's other devices would take the new values for outdated ones.
    /// </summary>
    public string FieldTimes { get; set; } = "";

    /// <summary>
    /// Whether the player has deleted their data. Only the id and a generated name are left, and the player may start again.
    /// </summary>
    public bool IsDeleted => ReachLevel == 0 && MadeUpName.Is(DisplayName);

    internal override string Id => ID;

    public LBUserDetail()
    {
    }

    public LBUserDetail(Document document) => Take(document);

    /// <summary>Resets the profile, the progress, the team and the purchases. The player's name and account stay.</summary>
    public void DeleteEventData()
    {
        AvtarPic = 0;
        AvtarFrame = 0;
        ProfilePicURL = "";
        Gender = "";
        UserZodiacSign = 0;
        UserBio = "";
        seasonPassProfileBadgeID = 0;
        ViewedUsers = "";

        ReachLevel = 0;
        WinStreak = 0;
        AreaCompleted = 0;
        StarTournamentScore = 0;
        StarLeagueID = "";
        DailyLeaderBoardScore = 0;
        DailyLeaderBoardDate = 0;
        WeeklyLeaderBoardScore = 0;
        WeeklyLeaderBoardDate = 0;

        TeamID = "";
        Help = 0;
        Request = 0;
        TeamTournamentScore = 0;
        TeamTournamentScoreUpdatedDate = 0;
        TeamTreasureScore = 0;
        TeamTreasureScoreUpdateDate = 0;
        TeamEventPoints = "";
        TeamQuestPrefsDatastring = "";
        LightningClashPrefsDatastring = "";

        GlobalLifetime = 0;
        TeamLifeTime = 0;
        PlaymateLifetime = 0;
        LastUpdateTime = 0;
        IsPurchasedRiveZura = false;
        IsVIP = false;
        isPurchasedCoinPass = false;
        IsActive = true;
    }

    private protected override bool IsCounter(string key) => key is nameof(Help) or nameof(Request);
}
