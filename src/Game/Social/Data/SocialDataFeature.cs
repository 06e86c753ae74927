/*
 * Builds the social data and its popups when the app plugs the feature in, then connects them to
 * the popup manager, the cloud save, the deletions and the VIP pass. After that, it only reacts to
 * signals. Arriving in a scene, logging in, ending a level and changes to the profile, VIP offer
 * or connection lead to the same load, while logging out clears the player's data.
 */
using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Social.Data;

/// <summary>Provides other players, teams and chats to the features that show them. It has no screen of its own.</summary>
public sealed class SocialDataFeature : IFeature
{
    /// <summary>
    /// Null until PlugInto has run, despite its type.
    /// </summary>
    public SocialData Social { get; private set; } = null!;

    public TeamPopups Popups { get; private set; } = null!;

    public void PlugInto(GameApp app)
    {
        var game = app.Game;
        var ui = app.Ui;
        var events = app.Game.Vexo_GameDelegates;
        Social = new(game, app.Life);
        Popups = new(ui, Social);

        ui.PopupManager.IsFetching = () => Social.APIHandler.isFetching;
        ui.PopupManager.IsLoadedUsersAndTeams = () => Social.APIHandler.IsLoadedUsersAndTeams;
        Social.LeaderBoardTeamDelegates.onRemoveTeam.Listen(_ => ui.PopupManager.UpdatePopups(), app.Life);
        // Binds to the current Popups object, so Popups must be created before this line.
        Social.APIHandler.ShowLoading = Popups.Cover;

        game.CloudSave.UserData.FollowNumbers(DBKeys.HasChosenProfile);
        game.CloudSave.UserData.FollowNumbers(DBKeys.ZodiacSigns);
        game.CloudSave.UserData.Follow(WrittenChats.Key, texts: [WrittenChats.Key], way: JoinWay.Grows, changesByItself: true);

        // Runs last, because the other deletions may load the player's record and update it.
        app.Sockets.Deletions.Add(() => Social.APIHandler.Delete(Social.UserManager.DeleteUserEventData), order: 1);

        // Pass is looked up only once, here. If it is null, IsVip stays null and VIP changes start
        // no load.
        if (app.Find<VipPassFeature>()?.Pass is { } vip)
        {
            Social.IsVip = () => vip.IsVIPOfferPurchased;
            vip.onVIPOfferStateChanged.Listen(LoadIfSignedIn, app.Life);
        }

        app.SceneController.Arrived.Listen(_ => LoadIfSignedIn(), app.Life);
        events.onLogin.Listen(LoadIfSignedIn, app.Life);
        events.onLevelEnd.Listen(() => game.Clocks.Real.After(0, LoadIfSignedIn, app.Life), app.Life);
        events.onUserProfileChange.Listen(LoadIfSignedIn, app.Life);
        events.onLogout.Listen(Social.ForgetPlayer, app.Life);
        game.Cloud.OnlineChanged += LoadIfSignedIn;
        game.Days.OnNewDay(Social.AllUsersListener.FollowLeaderboards, app.Life);

        // Without a signed-in player, nothing is loaded until a screen needs it.
        void LoadIfSignedIn()
        {
            // Nothing waits for the load, so signals in quick succession can start loads that
            // overlap.
            if (Social.PlayerId is not null) Social.Run(Load());
        }

        async Task Load()
        {
            // The result is ignored, so the player's own record is still updated after a failed
            // load.
            if (app.Scene.Kind == MyScenes.LevelScene) await Social.APIHandler.LoadUserAndTeamsIfNotLoaded();
            await Social.UserManager.UpdatedUserIfRequire();
        }
    }
}
