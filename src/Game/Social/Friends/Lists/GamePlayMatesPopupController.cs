/*
 * Builds one scrolling list out of three blocks: requests, friends and suggestions. OnShowPopUp
 * loads the data, picks the suggestions and calls InitView; later changes reach InitView through
 * playmates.Follow, which is given the text from State. InitView turns the blocks into functions
 * that build a row when the list calls them. It also keeps the ids of those who were asking, so
 * that the next pass can tell which friends have just been accepted.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Friends;

/// <summary>The tab of playmates in the player's profile: friend requests, friends and suggestions.</summary>
public sealed class GamePlayMatesPopupController : Column
{
    private Ui Ui => playmates.Ui;
    private GameFriendsManager Manager => playmates.Manager;

    /// <summary>The player's friends, the most recently active first.</summary>
    private List<LBUserDetail> Friends =>
        [.. Manager.GetMyFriends.OrderByDescending(user => user.LastUpdateTime).Take(playmates.Data.PlaymatesFriendsDataShowLimit)];

    /// <summary>
    /// Filters at each read, so a suggested player who becomes a friend or sends a request leaves
    /// this block without a new pick from AllUsers.
    /// </summary>
    private List<LBUserDetail> Suggested =>
        suggestedFriendsList.FindAll(user => !Manager.IsUserMyFriend(user.ID) && !Manager.IsHaveRequestFrom(user.ID));

    private readonly Playmates playmates;
    private readonly Vexo_VerticleRecyclableScrollView<Column, Func<Node>> scrollTarget;
    private List<LBUserDetail> suggestedFriendsList = [];

    /// <summary>The players whose requests waited for an answer when the list was last shown.</summary>
    private HashSet<string>? askers;

    public GamePlayMatesPopupController(Playmates playmates) : base(Gap.Small)
    {
        this.playmates = playmates;
        FillsWidth = true;
        FillsHeight = true;
        // The items are functions, because headers and different kinds of row share one list;
        // calling an item makes its node.
        scrollTarget = Ui.List<Func<Node>>(make => make());
        var add = Ui.Button(Ui.Texts["Friends/AddPlaymates"], OnButtonClick_AddMates, Tint.Green, 550, "people/AddFriend");
        add.Add(playmates.RequestsBadge());
        var invite = Ui.Button(Ui.Texts["Settings/Invite"], Ui.InviteFriendsThroughNativeShare, Tint.Blue, 470, "people/Share");
        Put(Ui.Well(Theme.Orange, scrollTarget), new Row(Gap.Small, add, invite));
        playmates.Follow(this, State, InitView);

        // Holds what should cause a rebuild. The request count stands apart from the users, since
        // InitView uses it to choose between the blocks and the empty notice.
        string State() => $"{Manager.isInitialized} {Manager.userGameFriendsData.gameFriendRequests.Count} "
            + playmates.StateOf([.. Manager.GetCurrentExistedAskToAddUsers, .. Friends, .. Suggested]);
    }

    /// <summary>Brings new suggestions each time the tab opens, and reloads the friends.</summary>
    public void OnShowPopUp()
    {
        // Started before LoadPlayers so that both loads can overlap, and awaited there. A load
        // that is already complete skips the waiting notice.
        var loading = Manager.InitializeGameFriendsManagerData();
        if (!loading.IsCompleted) scrollTarget.Empty = StateView.Waiting(Ui);
        LoadPlayers().ThenWith(Life, Ui.Game.Log, isLoaded =>
        {
            var users = playmates.Social.AllUsers;
            var level = playmates.Community.Me.ReachLevel;
            var near = users.GetNearerUsers(level, playmates.Data.MaxSuggestedPlayersCount, joinedUsers: []) ?? [];
            suggestedFriendsList = [.. near.Select(users.GetUserDetail).OfType<LBUserDetail>()];
            // Sets its own empty notice, so the offline notice has to follow it. If the manager
            // isn't initialized, InitView returns at once, and only the offline notice replaces
            // the waiting one.
            InitView();
            if (!isLoaded) scrollTarget.Empty = StateView.Offline(Ui, OnShowPopUp);
            scrollTarget.RiseIn();
            playmates.Social.Run(playmates.Social.LoadTeamUsers.ReloadUsers(Friends.Select(friend => friend.ID)));
        });

        async Task<bool> LoadPlayers()
        {
            await playmates.Social.AllUsersListener.LoadNearerUsers();
            return await loading;
        }
    }

    private void OnButtonClick_AddMates() => Ui.Open(new FriendsRequestPopupController(playmates));

    private void InitView()
    {
        if (!Manager.isInitialized) return;
        var friends = Friends;
        var friendRequestsList = Manager.GetCurrentExistedAskToAddUsers;
        // Taken before askers is replaced, for comparison with the friends of this pass. On the
        // first pass it is null, and no row glides in.
        var lastAskers = askers;
        askers = [.. friendRequestsList.Select(user => user.ID)];
        scrollTarget.Empty = StateView.Empty(Ui, Ui.Texts["Friends/None"], Ui.Texts["Friends/NoneText"]);
        // Without friends and requests, the text of the empty list takes the place of the suggestions.
        scrollTarget.Items = friends.Count + Manager.userGameFriendsData.gameFriendRequests.Count == 0 ? []
            : [.. SetFriendRequestsView(friendRequestsList), .. InitPlayMates(friends, lastAskers), .. SetSuggestedFriendsView()];
    }

    /// <summary>
    /// The header counts the shown rows against all requests: with a limit of 10 and 14 requests it
    /// reads 10/14. The other two blocks count against their limits.
    /// </summary>
    private IEnumerable<Func<Node>> SetFriendRequestsView(List<LBUserDetail> asking) =>
        Block("Friends/Requests", [.. asking.Take(playmates.Data.MaxfriendRequestCount)], asking.Count, Stranger);

    private IEnumerable<Func<Node>> SetSuggestedFriendsView() =>
        Block("Friends/Suggested", Suggested, playmates.Data.MaxSuggestedPlayersCount, Stranger);

    private Node Stranger(LBUserDetail user, int index) =>
        new FriendsRequest_LbUserDetails(playmates, user, playmates.GetFriendRequestType(user.ID));

    /// <param name="lastAskers">
    /// The players whose requests were waiting until now. A player who has just been accepted glides down into place.
    /// </param>
    private IEnumerable<Func<Node>> InitPlayMates(List<LBUserDetail> friends, HashSet<string>? lastAskers) =>
        Block("Friends/Playmates", friends, playmates.Data.PlaymatesFriendsDataShowLimit, (user, index) =>
        {
            var row = new PlayMateFriendUI(playmates, user, index) { Clock = Ui.Stage.Clocks.Real };
            // Forgets the request, so that the row glides in only once, even if the list builds it again.
            var wasAsking = lastAskers?.Remove(user.ID) == true;
            if (wasAsking)
            {
                row.Begin().Change(0.35, t =>
                {
                    row.Opacity = (float)t;
                    // The second value runs from 2 at t = 0 through 1.25 at t = 0.5 to 0.5 at t =
                    // 1.
                    row.Pivot = new(0.5f, 2 - 1.5f * (float)t);
                }, AutoEase.QuadOut);
            }
            return row;
        });

    /// <summary>
    /// An empty block yields nothing, not even its header. The index starts from 0 in each block,
    /// and PlayMateFriendUI uses it as the friend's rank.
    /// </summary>
    private IEnumerable<Func<Node>> Block(string title, List<LBUserDetail> users, int outOf, Func<LBUserDetail, int, Node> row)
    {
        if (users.Count > 0) yield return MakeHeader;
        foreach (var (index, user) in users.Index()) yield return () => row(user, index);

        Row MakeHeader() => new(Gap.None, Line(Ui.Texts[title]), new Spacer(), Line($"{users.Count}/{outOf}"))
        {
            FillsWidth = true,
            Padding = new(Gap.Small, 0),
        };

        Heading Line(Words words) => Ui.Heading(words, TypeSize.Small, Theme.Orange);
    }
}
