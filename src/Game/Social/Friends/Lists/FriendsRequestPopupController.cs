using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Friends;

/// <summary>
/// Lists possible playmates: those who have sent a request, the latest first, then strangers near the player's level. The player can
/// also search for others.
/// </summary>
public sealed class FriendsRequestPopupController : PlayerSearchDialog
{
    private const int Rows = 20;
    private const int MaxFound = 50;

    private AllUsers AllUsers => Playmates.Social.AllUsers;

    /// <summary>
    /// The ids of the suggested players. They change only when the player asks for others, so that no row moves during a press.
    /// </summary>
    private List<string>? suggested;
    private List<string> lastSuggested = [];
    private bool isNearLoaded;

    public FriendsRequestPopupController(Playmates playmates) : base(playmates, "Friends/AddPlaymates", fieldWidth: 660)
    {
        var reroll = SearchRow.Add(Ui.RoundButton("Other suggestions", "ui/Refresh", size: 104));
        reroll.Pressed += () =>
        {
            reroll.Content.OnRerollIconClicked();
            lastSuggested = suggested ?? [];
            suggested = null;
            Clear();
            LoadNearPlayers();
        };
        LoadNearPlayers();
    }

    protected override List<LBUserDetail> Listed()
    {
        var asking = Manager.GetCurrentExistedAskToAddUsers;
        asking.Reverse();
        if (isNearLoaded) suggested ??= Suggest(Math.Max(0, Rows - asking.Count));
        var strangers = (suggested ?? []).Where(id => !Manager.IsUserMyFriend(id)).Select(AllUsers.GetUserDetail).OfType<LBUserDetail>();
        return [.. asking.Union(strangers).Take(Math.Max(Rows, asking.Count))];
    }

    /// <summary>Finds players by their whole id, or by their name. A part of the name is enough, except for friends.</summary>
    protected override async Task<List<LBUserDetail>> Find(string text)
    {
        var users = Playmates.Social.UserManager;
        var userWithId = IsNumber(text) ? await users.GetUserFromServerByID(text) : null;
        // Adds the players that the cloud finds to AllUsers, which is searched below.
        if (!IsNumber(text)) await users.GetUsersFromServerByName(text);
        var named = AllUsers.All.Where(user => user.ID != Manager.UserID && (IsExact(user) || !Manager.IsUserMyFriend(user.ID)))
            .Where(HasPart).OrderByDescending(IsExact).Take(MaxFound);
        LBUserDetail[] withId = userWithId is { IsDeleted: false } ? [userWithId] : [];
        List<LBUserDetail> matches = [.. named.Concat(withId).DistinctBy(user => user.ID)];
        if (matches.Count == 0) Ui.Toast(Playmates.Social.IsInReach ? "Try Entering User ID Or Exact User Name" : ToastMessage.Offline);
        return matches;

        bool IsExact(LBUserDetail user) => user.DisplayName.Equals(text, StringComparison.OrdinalIgnoreCase);

        // Numbers are skipped, because a numeric id is found only as a whole, through userWithId.
        bool HasPart(LBUserDetail user) =>
            new[] { user.ID, user.DisplayName }.Any(word => !IsNumber(word) && PlayerPieces.IsSubStringExist(word, text));

        static bool IsNumber(string word) => word.All(char.IsAsciiDigit);
    }

    /// <summary>Suggests players who weren't in the last suggestions, and fills up with those who were.</summary>
    private List<string>? Suggest(int count)
    {
        var level = Playmates.Community.Me.ReachLevel;
        if (AllUsers.GetNearerUsers(level, count, lastSuggested) is not { } fresh) return null;
        var repeated = AllUsers.GetNearerUsers(level, count - fresh.Count, fresh) ?? [];
        return [.. fresh, .. repeated];
    }

    private void LoadNearPlayers() => Playmates.Social.AllUsersListener.LoadNearerUsers().ThenWith(Life, Ui.Game.Log, _ =>
    {
        // Later calls only load players for the next suggestions, so that no row moves.
        if (isNearLoaded) return;
        isNearLoaded = true;
        UpdateUsers();
    });

    protected override Node MakeRow(LBUserDetail user) =>
        new FriendsRequest_LbUserDetails(Playmates, user, Playmates.GetFriendRequestType(user.ID));

    protected override StateView NoRecordFound() =>
        StateView.Empty(Ui, Texts["Ranking/Nobody"], Texts["Try Entering User ID Or Exact User Name"]);
}
