/*
 * Builds a profile page for one player and keeps it on that player for good. SetData picks the
 * player, lays out either the two tabs or the request buttons, and then starts Load, which runs on
 * while the page already shows what is known. Load records the visit, fetches what is missing and
 * announces the update. The button handlers read userInfo, so they rely on SetData having run
 * first.
 */
using Dornapel.Game.App;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Friends;

/// <summary>
/// A player's profile. The player's own profile has a second tab with the playmates. Other profiles have buttons for friend requests and
/// the chat.
/// </summary>
public sealed class Vexo_ProfilePanelController(Playmates playmates)
    : FullPage(playmates.Ui, "", Theme.Orange, "people/ProfileAwning"), IShows<LBUserDetail>
{
    private const int PlaymatesTab = 1;

    public LBUserDetail? userInfo { get; private set; }

    /// <summary>
    /// Meaningful only after SetData: with no player set and nobody signed in, both ids are null
    /// and count as equal.
    /// </summary>
    public bool isUserMe => userInfo?.ID == playmates.Social.PlayerId;

    /// <summary>
    /// Joins the page only on another player's profile, and DecideBottomButtons fills it.
    /// </summary>
    private readonly Row forOtherPersonProfileGroup = new(Gap.Large);

    /// <summary>Shows a player. If the panel already shows one, a new panel opens over it, so that closing leads back.</summary>
    public void SetData(LBUserDetail user)
    {
        if (userInfo is not null)
        {
            // Asking again for the player on the topmost panel does nothing, so repeated presses
            // don't stack copies of one profile.
            if ((Ui.Panels[^1] as Vexo_ProfilePanelController)?.userInfo?.ID == user.ID) return;
            var next = new Vexo_ProfilePanelController(playmates);
            next.SetData(user);
            Ui.Open(next);
            return;
        }
        // Prefers the loaded record of this player, and keeps the caller's record only if none is
        // loaded.
        userInfo = playmates.Social.AllUsers.GetUserDetail(user.ID) ?? user;
        var head = Page.Head.Add(new ProfileHead(playmates, userInfo));
        var facts = new ProfileFacts(playmates, userInfo, OnClickTeamName);
        Page.Head.Height = isUserMe ? 596 : 500;
        if (isUserMe) ShowOwn(head, facts);
        else
        {
            Page.Foot = Gap.Medium;
            Content.Put(facts, forOtherPersonProfileGroup);
            // The state text joins the two things that the buttons depend on: whether the friends
            // are loaded, and how the two players stand to each other.
            playmates.Follow(this, state: () => $"{playmates.Manager.isInitialized} {playmates.GetFriendRequestType(user.ID)}",
                show: DecideBottomButtons);
        }
        Ui.Game.Vexo_GameDelegates.onLogout.Listen(Close, Life);
        playmates.Social.Run(Load(playmates.Social, userInfo));
    }

    /// <summary>Shows only the logo for a second, instead of the other player's room.</summary>
    public static void ShowAreaToUser(GameApp app) =>
        app.SceneController.DoCommonLoadingAnimation(autoHideLoadingDuration: 1, actionCall: 0);

    private async Task Load(SocialData social, LBUserDetail user)
    {
        // The result is ignored, so a visit that returns false doesn't keep the rest from loading.
        await (isUserMe ? ProfileVisits.Tidy(social) : ProfileVisits.Visit(social, user.ID));
        if (!isUserMe) await social.UserManager.GetUserFromServerByID(user.ID);
        // OnClickTeamName finds the team only in AllTeams, so a team that isn't there yet is
        // fetched now.
        if (user.TeamID != "" && social.AllTeams.GetTeamDetail(user.TeamID) is null) await social.TeamManager.FetchTeam(user.TeamID);
        Ui.Game.Vexo_GameDelegates.RaiseOnUpdateLeaderBoardUsers();
    }

    private void ShowOwn(Node head, Node facts)
    {
        var tea = Page.Head.Add(new Sprite(Ui.Art["people/FriendsTea"]) { Pivot = new(0, 1), Y = 506, IsVisible = false });
        var cloth = Page.Head.Add(
            new Row(Gap.None) { Fill = Colour.Of("#c2407a"), Size = new(Stage.Width, 110), Pivot = TopLeft, Y = 500 });
        cloth.IsVisible = false;
        // Stays null until MakeList runs. The handler below relies on the playmates tab having
        // been built before TabOpened reports it.
        GamePlayMatesPopupController? list = null;
        // The tabs must be set before the next line, which puts the news badge on one of them.
        Page.SetTabs((Texts["Profile/Title"], () => facts), (Texts["Friends/Playmates"], MakeList));
        Page.Tabs![PlaymatesTab].Add(playmates.NewsBadge());
        Page.TabOpened += tab =>
        {
            var isPlaymates = tab == PlaymatesTab;
            head.IsVisible = !isPlaymates;
            tea.IsVisible = isPlaymates;
            cloth.IsVisible = isPlaymates;
            if (!isPlaymates) return;
            // Squashes the picture to 0.8 of its height on each opening, so that it springs back
            // to full size.
            tea.Stretch = new(1, 0.8f);
            tea.Begin().ScaleTo(1, 1, 0.45, AutoEase.BackOut);
            list!.OnShowPopUp();
        };
        var signOut = Body.Add(Ui.RoundButton("Sign out", "people/Leave", AskToSignOut, size: 100));
        signOut.Place = new(72);

        GamePlayMatesPopupController MakeList()
        {
            list = new(playmates);
            return list;
        }

        void AskToSignOut() => Ui.PopupManager.WhichPopupOn(SelectPopup.ExitPopup, isOffOtherPopup: false);
    }

    private void DecideBottomButtons()
    {
        var user = userInfo!;
        // Refill replaces the whole row. The remove button has to stay first for a friend, because
        // _UnfriendUser ties its question to the life of the first child. A relation without a
        // case of its own gets the button for adding a friend.
        forOtherPersonProfileGroup.Refill(playmates.GetFriendRequestType(user.ID) switch
        {
            FriendRequestType.Accept =>
                [Wide("Friends/Remove", _UnfriendUser, Tint.Red, "RemoveFriend"), Wide("Team/Chat", _ChatWithUser, Tint.Green, "Write")],
            FriendRequestType.RequestSent =>
            [
                Wide("Friends/TakeBack", _CancleFriendRequest, Tint.Red, "Cross"),
                Wide("Request sent", _ClickOnFriendRequestAlreadySentBtn, Tint.Grey, "Timer"),
            ],
            FriendRequestType.AskToAdd =>
            [
                Wide("Friends/Refuse", () => playmates.Refuse(user), Tint.Red, "Cross"),
                Wide("Friends/Accept", () => playmates.Accept(user), Tint.Green, "Tick"),
            ],
            _ => [Wide("UserAction/addfriend", () => playmates.SendFriendRequest(user), Tint.Green, "AddFriend")],
        });

        TextButton Wide(string words, Action press, Tint tint, string sign) => Ui.Button(Texts[words], press, tint, 480, $"people/{sign}");
    }

    private void _CancleFriendRequest() =>
        playmates.Do(() => playmates.Manager.DeleteSentGameFriendRequest(userInfo!.ID), "Friends/TakenBack");

    /// <summary>
    /// The grey button changes nothing; taking the request back is the job of the button beside it.
    /// </summary>
    private void _ClickOnFriendRequestAlreadySentBtn() => Ui.Toast("Request already Send!Please wait for response!");

    private void _ChatWithUser()
    {
        // The profile and any open team invitations close before the chat is asked for.
        Close();
        foreach (var invitation in Ui.Panels.OfType<FriendsInviteToTeamPopUpController>()) invitation.Close();
        playmates.OnButtonClick_ChatWithUser(userInfo!);
    }

    // If the other player ends the friendship first, the button disappears, and the question with it.
    private void _UnfriendUser() => Ui.ShowConfimationPopUp(Texts["Are you sure?"], Texts["Do you want to Remove this Friend?"],
        () => playmates.Do(() => playmates.Manager.RemoveFriend(userInfo!.ID), "Friends/Removed"),
        owner: forOtherPersonProfileGroup.Children[0].Life);

    /// <summary>
    /// Ends in one of three ways: a message if the player has no team, another if the team isn't
    /// loaded, or the team's popup in place of this panel.
    /// </summary>
    private void OnClickTeamName()
    {
        if (userInfo!.TeamID == "") Ui.Toast(Texts["{0} is not in any team!", ("0", userInfo.DisplayName)]);
        else if (playmates.Social.AllTeams.GetTeamDetail(userInfo.TeamID) is not { } team) Ui.Toast("Cant Find User Team Info!");
        else
        {
            Close();
            playmates.Community.Popups.SetDataAboutJoinTeamPopup(team);
        }
    }
}
