using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Online;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// The other players and their teams, as far as this game knows them. Screens read the caches and listen to the signals. Every request to
/// the cloud is a task that always ends, on the game's thread, and returns whether it succeeded.
/// </summary>
public sealed class SocialData
{
    public GameRoot Game { get; }
    public Life Life { get; }
    public TeamModuleScriptable teamModuleScriptable { get; }
    public APIHandler APIHandler { get; }

    public AllUsers AllUsers { get; }
    public CurrentUser CurrentUser { get; }
    public UserManager UserManager { get; }
    public CurrentUserDataManager CurrentUserDataManager { get; }
    public AllUsersListener AllUsersListener { get; }
    public LoadTeamUsers LoadTeamUsers { get; }
    public LeaderBoardUserDelegates LeaderBoardUserDelegates { get; }

    public AllTeams AllTeams { get; }
    public CurrentTeam CurrentTeam { get; }
    public TeamManager TeamManager { get; }
    public TeamMembership TeamMembership { get; }
    public AllTeamsListener AllTeamsListener { get; }
    public LeaderBoardTeamDelegates LeaderBoardTeamDelegates { get; }

    public Team_Chat_Operations Team_Chat_Operations { get; }
    public MessageSendHalper MessageSendHalper { get; }
    public CurrentTeam_ChatManager CurrentTeam_ChatManager { get; }
    public WrittenChats WrittenChats { get; }
    public GlobalChatListener GlobalChatListener { get; }
    public LifeReqSendGetFunctionality LifeReqSendGetFunctionality { get; }
    public SpinWheelJackpot SpinWheelJackpot { get; }

    /// <summary>The player's friends. Set by the friends feature, and null without that feature.</summary>
    public IFriends? Friends { get => Game.GameUtilities.Friends; set => Game.GameUtilities.Friends = value; }

    /// <summary>The periods of the events. Set by the events feature, and null without that feature.</summary>
    public IEventRecords? Events { get; set; }

    /// <summary>Returns whether the player has bought this season's pass. Set by the season pass.</summary>
    public Func<bool>? IsSeasonPassPurchased { get; set; }

    /// <summary>The id of the signed-in player. Null while nobody is signed in.</summary>
    public string? PlayerId => Game.CloudSave.PlayerId;

    /// <summary>Whether the cloud can be used. Nothing is read or written while this is false.</summary>
    public bool IsInReach => !APIHandler.IsCommingSoon && Cloud.IsOnline;

    /// <summary>The server's time, in seconds since 1970.</summary>
    public long Now => Game.Timestamp.GetServerTimeInSeconds;

    /// <summary>The date of today's leaderboard, in ticks.</summary>
    public long Today => Game.Calendar.Now.Date.Ticks;

    /// <summary>The date of this week's leaderboard: its Monday, in ticks.</summary>
    public long ThisWeek => Game.Calendar.Now.StartOfWeek(DayOfWeek.Monday).Ticks;

    internal Func<bool>? IsVip { get; set; }

    internal string Country => Game.GameUtilities.GetCurrentCountry;

    internal Cloud Cloud => Game.Cloud;

    internal SPrefs Prefs => Game.SPrefs;

    internal Dice Dice => Game.DiceFor("Social");

    public SocialData(GameRoot game, Life life)
    {
        Game = game;
        Life = life;
        teamModuleScriptable = game.Figures.Read<TeamModuleScriptable>() ?? TeamModuleScriptable.Bare;
        APIHandler = new(this);
        AllUsers = new(this);
        CurrentUser = new(this);
        UserManager = new(this);
        CurrentUserDataManager = new(this);
        AllUsersListener = new(this);
        LoadTeamUsers = new(this);
        LeaderBoardUserDelegates = new(game.Log);
        AllTeams = new(this);
        CurrentTeam = new(this);
        TeamManager = new(this);
        TeamMembership = new(this);
        AllTeamsListener = new(this);
        LeaderBoardTeamDelegates = new(game.Log);
        Team_Chat_Operations = new(this);
        MessageSendHalper = new(this);
        CurrentTeam_ChatManager = new(this);
        WrittenChats = new(this);
        GlobalChatListener = new(this);
        LifeReqSendGetFunctionality = new(this);
        SpinWheelJackpot = new(this);
    }

    /// <summary>Runs a transaction. Returns false if it failed or the cloud can't be used.</summary>
    public async Task<bool> Change(Func<Transaction, Task> decide) =>
        IsInReach && await APIHandler.FetchTime() && await Cloud.Change(decide) == CloudStatus.Done;

    /// <summary>Removes the player's own data after they have signed out. Data of other players stays.</summary>
    internal void ForgetPlayer()
    {
        CurrentUser.Initialize();
        AllUsersListener.UpdateListeners();
        LifeReqSendGetFunctionality.StopListner();
    }

    internal void Run(Task work) => work.Forget(Game.Log);
}
