using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Online;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// The other players and their teams, as far as this game knows them. Screens read the caches and listen to the signals; whatever
/// asks the cloud is a task that always ends, on the game's thread, and says whether it is done.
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

    /// <summary>Set by the room of friends.</summary>
    public IFriends? Friends { get => Game.GameUtilities.Friends; set => Game.GameUtilities.Friends = value; }

    /// <summary>Set by the room of events.</summary>
    public IEventRecords? Events { get; set; }

    /// <summary>Whether this season's pass is bought. Set by the pass.</summary>
    public Func<bool>? IsSeasonPassPurchased { get; set; }

    /// <summary>The id of the player who is signed in; null for nobody.</summary>
    public string? PlayerId => Game.CloudSave.PlayerId;

    /// <summary>Nothing is read or written while this is false.</summary>
    public bool IsInReach => !APIHandler.IsCommingSoon && Cloud.IsOnline;

    /// <summary>Seconds since 1970.</summary>
    public long Now => Game.Timestamp.GetServerTimeInSeconds;

    /// <summary>The date of today's leaderboard.</summary>
    public long Today => Game.Calendar.Now.Date.Ticks;

    /// <summary>The date of this week's leaderboard: its Monday.</summary>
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

    /// <summary>A transaction, unless the cloud is out of reach. True when it is done.</summary>
    public async Task<bool> Change(Func<Transaction, Task> decide) =>
        IsInReach && await APIHandler.FetchTime() && await Cloud.Change(decide) == CloudStatus.Done;

    /// <summary>The player has signed out: what is his goes, and what is known of others stays.</summary>
    internal void ForgetPlayer()
    {
        CurrentUser.Initialize();
        AllUsersListener.FollowPlayer();
        LifeReqSendGetFunctionality.StopListner();
    }

    internal void Run(Task work) => work.Forget(Game.Log);
}
