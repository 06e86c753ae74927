using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>The loaded players, the highest level first, and the leaderboards made from them.</summary>
public sealed partial class AllUsers
{
    public const int MaxLoadedUsers = 2000;

    /// <summary>Only players whose levels differ by less are suggested as friends. With a hundred levels, those are all players.</summary>
    private const int SuggestedLevelRange = 6900;

    public IReadOnlyDictionary<string, LBUserDetail> Users => AllUsersDictionary.Records;

    public bool isUsersLoaded { get; internal set; }

    /// <summary>The players that lists show.</summary>
    public IEnumerable<LBUserDetail> All => AllUsersDictionary.Records.Values.Where(user => !user.IsDeleted);

    private IEnumerable<LBUserDetail> SameCountry => Matching(All, social.Country, user => user.Country);

    private readonly SocialData social;
    private readonly RecordCache<LBUserDetail> AllUsersDictionary;
    private readonly OnlineUsers OnlineUsersList;

    internal AllUsers(SocialData social)
    {
        this.social = social;
        OnlineUsersList = new(social);
        AllUsersDictionary = new(MaxLoadedUsers, document => new(document), IsNeeded);
    }

    public LBUserDetail? GetUserDetail(string? ID) => AllUsersDictionary.Get(ID);

    public void AddOrUpdateUserToAllUser(LBUserDetail user) => AllUsersDictionary.Put(user);

    /// <summary>Whether the player was online at the last check. When that changes, <c>onOnlineUsersCountChange</c> is raised.</summary>
    public bool IsUserOnline(string userId) => OnlineUsersList.Has(userId);

    public void SortList() => AllUsersDictionary.Sort(user => user.ReachLevel);

    public List<LBUserDetail> GetGlobalUsersList() => Top(All, user => user.ReachLevel);

    public List<LBUserDetail> GetLocalUsersList() => Top(SameCountry, user => user.ReachLevel);

    public List<LBUserDetail> GetGlobalUsersOfDailyLeaderboardList() => OfToday(All);

    public List<LBUserDetail> GetLocalUsersOfDailyLeaderboardList() => OfToday(SameCountry);

    public List<LBUserDetail> GetGlobalUsersOfWeeklyLeaderboardList() => OfThisWeek(All);

    public List<LBUserDetail> GetLocalUsersOfWeeklyLeaderboardList() => OfThisWeek(SameCountry);

    /// <summary>
    /// Suggests strangers as friends, those with the closest levels first. Among similar levels the choice is random. Null until the
    /// players are loaded.
    /// </summary>
    /// <param name="joinedUsers">The ids of players to leave out.</param>
    public List<string>? GetNearerUsers(int reachLevel, int MaxUsers, IEnumerable<string> joinedUsers)
    {
        if (!social.APIHandler.IsLoadedUsersAndTeams) return null;
        var taken = joinedUsers.Append(social.CurrentUser.User.ID).ToHashSet();
        var found = All.Where(user => HelperFunctions.IsNearer(reachLevel, user.ReachLevel, SuggestedLevelRange))
            .Where(user => user.ID != "" && !taken.Contains(user.ID) && !IsFriendWithUser(user.ID)).ToList();
        social.Dice.Shuffle(found);
        return [.. found.OrderBy(user => Math.Abs(user.ReachLevel - reachLevel) / social.teamModuleScriptable.CloseLevels)
            .Take(MaxUsers).Select(user => user.ID)];
    }

    /// <summary>Whether this player is a friend, or a friend request between the two is pending.</summary>
    public bool IsFriendWithUser(string userID)
    {
        var friends = social.Game.GameUtilities;
        return friends.IsUserMyFriend(userID) || friends.IsSentRequest(userID) || friends.IsHaveRequestFrom(userID);
    }

    /// <summary>
    /// Updates the cached record from a document, and returns it. Other players without a name get one. If the record is the player's own,
    /// its new values are first stored on this device.
    /// </summary>
    internal LBUserDetail Take(Document document)
    {
        var me = social.CurrentUser.User;
        if (document.Id == me.ID && me.IsBehind(document))
            social.CurrentUserDataManager.TakeFromOtherDevices(new(document), me);
        var hasName = PlayerText.Clean(document.Text(LBUserDetail.DisplayName_Path), PlayerText.MaxNameLength).Trim() != "";
        // Until the player's own record is loaded, me has no id.
        var isOwn = document.Id == social.PlayerId;
        if (hasName || isOwn) return AllUsersDictionary.Take(document);

        var fields = document.ToFields();
        fields[LBUserDetail.DisplayName_Path] =
            AllUsersDictionary.Get(document.Id)?.DisplayName ?? social.CurrentUserDataManager.MakeName();
        return AllUsersDictionary.Take(document.With(fields));
    }

    internal LBUserDetail? Remove(string id) => AllUsersDictionary.Remove(id);

    private List<LBUserDetail> OfToday(IEnumerable<LBUserDetail> users) =>
        Top(Matching(users, social.Today, user => user.DailyLeaderBoardDate), user => user.DailyLeaderBoardScore);

    private List<LBUserDetail> OfThisWeek(IEnumerable<LBUserDetail> users) =>
        Top(Matching(users, social.ThisWeek, user => user.WeeklyLeaderBoardDate), user => user.WeeklyLeaderBoardScore);

    private static IEnumerable<LBUserDetail> Matching<T>(IEnumerable<LBUserDetail> users, T value, Func<LBUserDetail, T> of) =>
        users.Where(user => Equals(of(user), value));

    private static List<LBUserDetail> Top(IEnumerable<LBUserDetail> users, Func<LBUserDetail, int> by) =>
        [.. users.OrderByDescending(by).Take(APIHandler.LeaderBoardUsersCount)];

    private bool IsNeeded(LBUserDetail user) =>
        user == social.CurrentUser.User || social.AllUsersListener.IsFollowing(user.ID)
        || social.Game.GameUtilities.IsUserMyFriend(user.ID);
}
