/*
 * Connects friends, the global chat, profiles and two leaderboards to the community and the app.
 * PlugInto creates one Playmates object and hands it, or its global chat, to the helpers, which
 * register callbacks, tabs, popups and deletions. The community of TeamsFeature must exist by
 * then, and the friends' figures must be readable. Otherwise PlugInto returns before registering
 * anything, and Playmates and Requests stay null.
 */
using Dornapel.Game.App;
using Dornapel.Game.Home;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Friends;

/// <summary>Friends and their chats, the global chat, profiles, and the leaderboards of the day and the week.</summary>
public sealed class FriendsFeature : IFeature
{
    /// <summary>The objects that all screens with friends share. Null when the game runs without other players.</summary>
    public Playmates? Playmates { get; private set; }

    /// <summary>
    /// Set right after Playmates and built on it, so it is null in the same cases.
    /// </summary>
    public FriendRequestWatch? Requests { get; private set; }

    public void PlugInto(GameApp app)
    {
        if (app.Find<TeamsFeature>()?.Community is not { } community) return;
        if (app.Game.Figures.Read<GameFriendsManagerData>() is not { } data) return;
        var playmates = new Playmates(community, data);
        Playmates = playmates;
        Requests = new(playmates);
        AddFriends(playmates);
        AddGlobalChat(community, playmates.GlobalChat);
        AddProfiles(playmates);
        var boards = new[] { Vexo_LeaderboardHandler.Daily(community.Social), Vexo_LeaderboardHandler.Weekly(community.Social) };
        foreach (var (index, board) in boards.Index())
        {
            // Each board listens for itself, so one won level raises the count of the day and that
            // of the week, and each starts again at its own time.
            app.Game.Vexo_GameDelegates.onLevelWin.Listen(board.IncreaseScore, app.Life);
            // The index keeps the order of the array: the day's board gets Players + 1 and the
            // week's board Players + 2.
            community.Boards.Add(
                new(board.Name, (isLocal, podium) => new Vexo_LeaderboardView(community, board, isLocal, podium)),
                order: LeaderBoardTopbar.Players + 1 + index);
        }
    }

    private static void AddFriends(Playmates playmates)
    {
        var community = playmates.Community;
        var app = playmates.Community.App;
        var manager = playmates.Manager;
        community.Social.Friends = manager;
        community.InviteFriends = () => app.Ui.Open(new FriendsInviteToTeamPopUpController(playmates));
        // Returning null offers no button. The request type is looked up for the user at hand each
        // time the action is asked for, so a player who can't be asked now may get the button
        // later.
        community.UserActions.Add(user => playmates.GetFriendRequestType(user.ID) == FriendRequestType.Add
            ? new(UserPossibleAction.addfriend, () => playmates.SendFriendRequest(user)) : null);
        app.Sockets.LevelInserts.Add(_ => UserDisplayer.ShowFriendsOnLevels(playmates, app.Game.MyDB.CurrentLevel));
        app.Find<RoomsFeature>()?.FriendsInArea = index => UserDisplayer.ShowFriendsOnTrucks(playmates, index);
        app.Sockets.Deletions.Add(() => community.Social.APIHandler.Delete(manager.DeleteAll));
    }

    private static void AddGlobalChat(Community community, GlobalChatManager chat)
    {
        community.SendGlobalChatMessage = chat.OnSendGlobalChatMessage;
        // The tab's content is built by a factory, but it gets the same chat object as the sender
        // above and the inbox below, so they share one state.
        community.Tabs.Add(new(CommunityBoardPanel.GlobalChat, "Friends/GlobalChat", () => new GlobalTabContent(community, chat))
        {
            Head = () => GlobalTabContent.Head(community.Ui),
        });
        community.App.Find<TeamChatFeature>()?.Inbox?.Add(chat);
        community.App.Sockets.Deletions.Add(chat.DeleteAll);
    }

    private static void AddProfiles(Playmates playmates)
    {
        var community = playmates.Community;
        var app = playmates.Community.App;
        var popups = playmates.Ui.PopupManager;
        // One updater serves the profile button and the two listeners at the end of this method.
        var stats = new Vexo_PlayerStatsUpdater(community);
        var ownProfile = new ProfileBtnClickScript(playmates, stats);
        new FriendsTesterActions(playmates).Add(ownProfile);
        popups.Register(SelectPopup.AboutUserPopup, () => new Vexo_ProfilePanelController(playmates));
        popups.Register(SelectPopup.EditProfilePopup, () => new EditProfilePopup(community));
        popups.Register(SelectPopup.ExitPopup, () => new ExitPopup(community));
        app.Doors.Lead(Door.Profile, OpenUserProfile);
        app.Sockets.Avatars.Add(size =>
        {
            var picture = new ProfilePictureController(community, size) { IsSolid = false };
            picture.Add(playmates.NewsBadge(size: 48));
            return picture;
        }, order: 1);

        // The player's stats are checked on arriving at a scene and again when leaderboard data
        // has been parsed, so data that comes in after the arrival is still taken into account.
        app.SceneController.Arrived.Listen(_ => stats.CheckIfUpdateCurrentUserStats(), app.Life);
        app.Game.Vexo_GameDelegates.onLeaderboardUserDataParsed.Listen(stats.CheckIfUpdateCurrentUserStats, app.Life);

        // A player who is signed out or offline can still edit their profile.
        void OpenUserProfile(Action closed)
        {
            // Either way, the closed callback has to be passed on, because the caller of the door
            // relies on it to learn that the profile is gone.
            if (community.Social.PlayerId is not null && community.Social.IsInReach) ownProfile.OnClick(closed);
            else popups.WhichPopupOn<Popup>(SelectPopup.EditProfilePopup, isOffOtherPopup: false, popup => popup.Closed += closed);
        }
    }
}
