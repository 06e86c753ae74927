using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>Signing in, the save that follows the player, and deleting it.</summary>
public sealed class AccountFeature : IFeature
{
    public CommonSigninManager Signin { get; private set; } = null!;

    private const double LongestWait = 2;

    private bool IsStarting =>
        app.Scene.Kind == MyScenes.Start || app.SceneController is { IsLoadingState: true, CameFrom: MyScenes.Start };

    private bool IsHome => app.Scene.Kind == MyScenes.LevelScene && !app.SceneController.IsLoadingState;

    private GameApp app = null!;
    private bool hasToldOfNewer;

    public void PlugInto(GameApp app)
    {
        this.app = app;
        var game = app.Game;
        var ui = app.Ui;
        var tiles = app.Sockets.SettingsTiles;
        Signin = new(app);
        app.Doors.Lead(Door.SignIn, closed =>
            (ui.Panels.OfType<Vexo_CommonLoginPopup>().FirstOrDefault() ?? ui.Open(new Vexo_CommonLoginPopup(ui, Signin)))
                .Closed += closed);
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

        // Before the home hands out its gifts: with those, a device that has lain idle would pass for the one that was played on.
        SyncQuietly();
        app.Sockets.SceneWaits.Add(
            new(MyScenes.LevelScene, "the cloud's save", () => !IsStarting || !game.CloudSave.IsRunning, LongestWait));

        bool IsSignedIn() => game.GameUtilities.IsLoggedIn;
    }

    private void SyncQuietly()
    {
        if (!app.Game.CloudSave.IsRunning && app.Game.Cloud.IsOnline) Sync().Forget(app.Game.Log);

        async Task Sync()
        {
            // Nobody is taken out of a level for a save from elsewhere: it waits until he is home.
            var result = await app.Game.CloudSave.DataSyncNew(restores: () => IsStarting || IsHome);
            if (IsStarting)
            {
                // He has seen nothing of the old save yet, so there is nothing to explain, unless it was deleted or is another game.
                // Once is enough for any start.
                if (app.Game.CloudSave.Swap is { IsReady: true, HasSwapped: false, IsOtherGame: false } && !Signin.IsDeletedElsewhere)
                    app.Restart();
                return;
            }
            if (IsHome) Signin.RestartIfNeeded();
            if (result != SyncResult.CloudIsNewer || hasToldOfNewer || !app.Home.IsInFront) return;
            hasToldOfNewer = true;
            Signin.TellOfNewer();
        }
    }

    private void WriteDataToServer()
    {
        if (app.Game.CloudSave.PlayerId is null || !app.Game.Cloud.IsOnline) return;
        app.Game.CloudSave.DataSyncNew().Forget(app.Game.Log);
        app.Game.Clocks.Mailbox.Settle(LongestWait);
    }
}
