using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Friends;

/// <summary>The objects that all screens with friends need, and the actions that several of them offer, each with its toast.</summary>
public sealed class Playmates
{
    public const string WentWrong = "Something Went Wrong ! Please Try Again Later !";

    public Community Community { get; }
    public Ui Ui => Community.Ui;
    public SocialData Social => Community.Social;
    public GameFriendsManagerData Data { get; }
    public GameFriendsManager Manager { get; }
    public GlobalChatManager GlobalChat { get; }

    /// <summary>The wait until the player may ask for a life again, whichever friend they ask.</summary>
    public AskHeartTimer AskFriendsTimer { get; }

    public Playmates(Community community, GameFriendsManagerData data)
    {
        Community = community;
        Data = data;
        Manager = new(community.Social);
        GlobalChat = new(community.Social, data);
        AskFriendsTimer = new(community.Game, TeamChatModuleCommonStringKeys.AskHeart_TimerPrivateChat,
            TimeSpan.FromMinutes(data.HeartRequestRestTimeInMinutes), () => community.Me.PlaymateLifetime);
    }

    /// <summary>Returns Accept for a friend, and AskToAdd for a player who has sent a friend request.</summary>
    public FriendRequestType GetFriendRequestType(string id) => Manager.IsUserMyFriend(id) ? FriendRequestType.Accept
        : Manager.IsSentRequest(id) ? FriendRequestType.RequestSent
        : Manager.IsHaveRequestFrom(id) ? FriendRequestType.AskToAdd
        : FriendRequestType.Add;

    public void SendFriendRequest(LBUserDetail user)
    {
        if (user.ID == Social.PlayerId) Ui.Toast("It's You!");
        else if (Manager.IsHaveRequestFrom(user.ID)) Ui.Toast("You Already Have Friend Request from this user!");
        else Do(() => Manager.SendFriendRequest(user.ID), "Request sent");
    }

    public void Accept(LBUserDetail user, string done = "User added") =>
        Do(() => Manager.AcceptGameFriendRequest(user.ID), done, () => Ui.Stage.Sound(Community.Cheer));

    public void Refuse(LBUserDetail user, string done = "User removed") => Do(() => Manager.DeleteGameFriendRequest(user.ID), done);

    /// <summary>Opens the chat with a friend. A stranger gets a friend request instead, because a chat needs their consent.</summary>
    public void OnButtonClick_ChatWithUser(LBUserDetail user)
    {
        if (user.ID == Social.PlayerId) Ui.Toast("This is You!");
        else if (!Manager.IsUserMyFriend(user.ID)) SendFriendRequest(user);
        else if (!Ui.Panels.OfType<GameFriendChatPopUpController>().Any(chat => chat.gameFriendUser.ID == user.ID))
            Ui.Open(new GameFriendChatPopUpController(this, user));
    }

    /// <summary>Blocks the input until the cloud has answered, and shows the result in a toast.</summary>
    /// <param name="done">The key of the text for a success.</param>
    public void Do(Func<Task<bool>> action, string done, Action? then = null)
    {
        if (!Community.CanActOnline()) return;
        Community.Await(action(), isDone =>
        {
            Ui.Toast(isDone ? done
                : Social.IsInReach ? WentWrong
                : ToastMessage.Offline);
            if (isDone) then?.Invoke();
        });
    }

    /// <summary>Calls <paramref name="show"/> now, and again each time the state has changed, for as long as the node exists.</summary>
    /// <param name="state">
    /// Everything that is shown, as a text. While it stays the same, nothing is rebuilt, because a rebuilt button would lose the player's
    /// press.
    /// </param>
    public void Follow(Node node, Func<string> state, Action show)
    {
        string? shown = null;
        Manager.onGameFriendsDataChanged.Listen(ShowIfChanged, node.Life);
        Community.Follow(node, ShowIfChanged);

        void ShowIfChanged()
        {
            var now = state();
            if (now == shown) return;
            shown = now;
            show();
        }
    }

    /// <summary>Returns everything that the rows of these players show, for <see cref="Follow"/>.</summary>
    public string StateOf(IEnumerable<LBUserDetail> users) => string.Concat(users.Select(user => (
        user.ID, user.DisplayName, user.ReachLevel, user.UserBio, user.Gender, user.AvtarPic, user.AvtarFrame, user.TeamID, user.IsVIP,
        user.IsPurchasedRiveZura, Social.AllUsers.IsUserOnline(user.ID), GetFriendRequestType(user.ID))));
}
