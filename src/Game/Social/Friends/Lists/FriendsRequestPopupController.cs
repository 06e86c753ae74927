using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Friends;

/// <summary>
/// Finding playmates: those who have asked, the latest first, then strangers near the player's level, or any by a search.
/// </summary>
public sealed class FriendsRequestPopupController : PlayerSearchDialog
{
    private const int Rows = 20;
    private const int MostFound = 50;

    private AllUsers AllUsers => Playmates.Social.AllUsers;

    /// <summary>Drawn anew only when the player asks, so that a row stays where it was pressed.</summary>
    private List<string>? suggested;

    public FriendsRequestPopupController(Playmates playmates) : base(playmates, "Friends/AddPlaymates", 660)
    {
        var reroll = SearchRow.Add(Ui.RoundButton("Other suggestions", "ui/Refresh", size: 104));
        reroll.Pressed += () =>
        {
            reroll.Content.OnRerollIconClicked();
            suggested = null;
            Clear();
        };
    }

    protected override List<LBUserDetail> Listed()
    {
        var asking = Manager.GetCurrentExistedAskToAddUsers;
        asking.Reverse();
        suggested ??= AllUsers.GetNearerUsers(Playmates.Community.Me.ReachLevel, Math.Max(0, Rows - asking.Count), []);
        var strangers = (suggested ?? []).Where(id => !Manager.IsUserMyFriend(id)).Select(AllUsers.GetUserDetail).OfType<LBUserDetail>();
        return [.. asking.Union(strangers).Take(Math.Max(Rows, asking.Count))];
    }

    /// <summary>Among the loaded, any part of a name; in the cloud, a whole id or the exact name.</summary>
    protected override async Task<List<LBUserDetail>> Find(string text)
    {
        var near = AllUsers.Users.Values.Where(user => user.ID != Manager.UserID && !Manager.IsUserMyFriend(user.ID))
            .Where(user => new[] { user.ID, user.DisplayName }.Any(word => !IsNumber(word) && PlayerPieces.IsSubStringExist(word, text)))
            .Take(MostFound).ToList();
        var users = Playmates.Social.UserManager;
        var far = !IsNumber(text) ? await users.GetUsersFromServerByName(text)
            : await users.GetUserFromServerByID(text) is { } named ? [named] : null;
        List<LBUserDetail> all = [.. near.Union(far ?? [])];
        if (all.Count == 0) Ui.Toast(Playmates.Social.IsInReach ? "Try Entering User ID Or Exact User Name" : ToastMessage.Offline);
        return all;

        static bool IsNumber(string word) => word.All(char.IsAsciiDigit);
    }

    protected override Node MakeRow(LBUserDetail user) =>
        new FriendsRequest_LbUserDetails(Playmates, user, Playmates.GetFriendRequestType(user.ID));

    protected override StateView NoRecordFound() =>
        StateView.Empty(Ui, Texts["Ranking/Nobody"], Texts["Try Entering User ID Or Exact User Name"]);
}
