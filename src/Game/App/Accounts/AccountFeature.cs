using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>Lets the player sign in, keeps their save in the cloud, and deletes it on request.</summary>
public sealed class AccountFeature : IFeature
{
    public CommonSigninManager Signin { get; private set; } = null!;

    private const double MaxSecondsToWait = 2;

    private bool IsStarting =>
        app.Scene.Kind == MyScenes.Start || app.SceneController is { IsLoadingState: true, CameFrom: MyScenes.Start };

    private bool IsHome => app.Scene.Kind == MyScenes.LevelScene && !app.SceneController.IsLoadingState;

    private GameApp app = null!;
    private bool hasShownNewerVersion;

    public void PlugInto(GameApp app)
    {
        this.app = app;
        var game = app.Game;
        var ui = app.Ui;
        var tiles = app.Sockets.SettingsTiles;
        Signin = new(app);
        app.Doors.Lead(Door.SignIn, closed =>
        {
            var panel = ui.Panels.OfType<Vexo_CommonLoginPopup>().FirstOrDefault() ?? ui.Open(new Vexo_CommonLoginPopup(ui, Signin));
            panel.Closed += closed;
        });
        ui.PopupManager.Register(SelectPopup.LoginPopup, () => new Vexo_CommonLoginPopup(ui, Signin));
        app.Sockets.LevelStrips.Add(width =>
            SignInLevelPanel.CanOpenPopUp(game) ? new SignInLevelPanel(app, width) : null, LevelStripOrder.SignIn);
        tiles.Add(new("Sync", "Account/Sync", "shell/Sync", () => Signin.Datasync().Forget(game.Log)) { IsShown = IsSignedIn });
        tiles.Add(new("DeleteData", "Account/Delete", "people/AccountDelete", () => ui.Open(new DataDeletePopup(app, Signin)))
        {
            IsShown = IsSignedIn,
        }, SettingsOrder.Terms);

        game.Paused.Listen(SyncQuietly, app.Life);
        game.Resumed.Listen(SyncQuietly, app.Life);
        game.Cloud.OnlineChanged += SyncQuietly;
        game.Cloud.PlayerChanged += SyncQuietly;
        app.SceneController.Arrived.Listen(_ => SyncQuietly(), app.Life);
        app.Ending.Listen(WriteDataToServer, app.Life);

        // Syncs before the home screen pays its gifts. Gifts count as new progress, so the old save of a device that was long unused would
        // otherwise seem to be the latest.
        SyncQuietly();
        app.Sockets.SceneWaits.Add(new(
            MyScenes.LevelScene, "the cloud's save", IsOver: () => !IsStarting || !game.CloudSave.IsRunning, MaxSecondsToWait));

        bool IsSignedIn() => game.GameUtilities.IsLoggedIn;
    }

    private void SyncQuietly()
    {
        if (!app.Game.CloudSave.IsRunning && app.Game.Cloud.IsOnline) Sync().Forget(app.Game.Log);

        async Task Sync()
        {
            // A save from another device never interrupts a level. It waits until the player is home.
            var result = await app.Game.CloudSave.DataSyncNew(restores: () => IsStarting || IsHome);
            if (IsStarting)
            {
                // The player hasn't seen the old save yet, so the game restarts without a message, but at most once at each start.
                // A save that was deleted or chosen on another device is explained at home instead.
                var swap = app.Game.CloudSave.Swap;
                var needsExplanation = swap.IsOtherGame || Signin.IsDeletedElsewhere;
                if (swap.IsReady && !swap.HasSwapped && !needsExplanation) app.Restart();
                return;
            }
            if (IsHome) Signin.RestartIfNeeded();
            if (result == SyncResult.NeedsNewerVersion && !hasShownNewerVersion && app.Home.IsInFront)
            {
                hasShownNewerVersion = true;
                Signin.ShowNewerVersionNeeded();
            }
        }
    }

    private void WriteDataToServer()
    {
        if (app.Game.CloudSave.PlayerId is null || !app.Game.Cloud.IsOnline) return;
        app.Game.CloudSave.DataSyncNew().Forget(app.Game.Log);
        app.Game.Clocks.Mailbox.Settle(MaxSecondsToWait);
    }
}
