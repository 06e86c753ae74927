/*
 * Builds the objects that fetch, store and check room packs, and connects them to the rooms, the
 * game's events, the side button and the testers' menu. The new loader takes over as the source of
 * rooms, and the handler decides what to fetch. Finished tasks and loaded task lists prompt it to
 * look for the next room, while the startup check looks for outdated packs.
 */
using Dornapel.Game.App;
using Dornapel.Game.RemoteAssets;
using Dornapel.Game.UI;

namespace Dornapel.Game.Home;

/// <summary>Downloads the rooms that don't come with the game.</summary>
public sealed class PacksFeature : IFeature
{
    /// <summary>Null in a game without rooms.</summary>
    public AutoDownloadHandler? Handler { get; private set; }

    public void PlugInto(GameApp app)
    {
        // The rooms must be plugged in before this feature. Otherwise nothing is set up and
        // Handler stays null.
        if (app.Find<RoomsFeature>() is not { Areas: var areas } rooms) return;
        var game = app.Game;
        // Without a data folder, the packs go to a random temporary folder, so the next run
        // doesn't find them.
        var data = game.Options.Data?.Path ?? Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());
        var packs = new MyAssetBundleManager(game, Path.Combine(data, MyAssetBundleManager.FolderName));
        // Wraps the source that is set at this moment. Once the wrapper has taken its place below,
        // rooms that come with the game are still read through the old source.
        var assetBundleLoader = new AssetBundleAssetLoader(areas.AreaManager.Source, packs, game.GameConfigManager, game.Log);
        var download = new BackGroundAssetDownload(game, areas, packs);
        var disk = new DeviceSpaceFullDetector(app.Ui, data);
        var handler = new AutoDownloadHandler(app.Ui, rooms, assetBundleLoader, download, disk);
        Handler = handler;
        areas.AreaManager.Source = assetBundleLoader;
        rooms.Downloads = handler;
        packs.Updates.FillData(handler.All.Where(assetBundleLoader.IsInLocal).Select(area => area.Folder));
        // Uses descriptions stored by an earlier download. If they are missing or faulty, the
        // present ones stay.
        download.LoadCharacterInfo();

        game.Vexo_GameDelegates.onAreaTaskDone.Listen(handler.CheckAndStartAutoDownloadArea, app.Life);
        game.Vexo_GameDelegates.onUserDataChaged.Listen(packs.Updates.SaveCurrentVersionStatusToPlayerPref, app.Life);
        areas.TaskManager.OnAreaTasksLoaded.Listen(_ => handler.CheckAndStartAutoDownloadArea(), app.Life);
        app.Sockets.SideButtons.Add(new("Download room", "story/Download", State, handler.OpenBackGroundDownloadPopUp));
        app.Sockets.TesterActions.Add(new("Rooms", "Forget the downloaded rooms", packs.ClearAssetBundles));
        app.Sockets.TesterActions.Add(new("Rooms", "Compare the server's packs with their list", Compare));
        app.Sockets.TesterActions.Add(new("Rooms", "Make the disk seem full, or no longer", () =>
        {
            const double testOff = 0;
            const double tooLittleMB = 1;
            // Switches between two values: 0 becomes 1, and the next use turns 1 back into 0.
            var seemsFull = disk.TestAvailibleSpace is tooLittleMB;
            disk.TestAvailibleSpace = seemsFull ? testOff : tooLittleMB;
            disk.CheckTest();
        }));
        app.Sockets.TesterActions.Add(new("Rooms", "Announce one more room", () =>
            assetBundleLoader.SetMaxAreaCount(areas.Save.CurrentMode, assetBundleLoader.GetMaxAreaCount(areas.Save.CurrentMode) + 1)));
        // The result of the list is ignored, so the later steps run even if it couldn't be read.
        // Descriptions come first, then outdated rooms, one after another.
        if (packs.Updates.IsSetUp) packs.Updates.LoadFromServer(_ => download.ReplaceCharacterInfo(handler.ReplaceOutdated));

        void Compare()
        {
            foreach (var pack in packs.Updates.AreaGameVersion.MyAreaVersionInfo)
                packs.Updates.GetFileSize(pack.Name, size => game.Log.Info($"{pack.Name}: {pack.Size} bytes listed, {size} served"));
        }

        // Null means no button. A running download gives only its progress, such as 0.45 for 45
        // percent.
        SideButtonState? State()
        {
            if (!handler.IsButtonShown) return null;
            if (handler.Running is not null) return new SideButtonState { Progress = handler.GetDownloaderPercentage / 100f };
            return new SideButtonState { CanCollect = true, Caption = app.Ui.Texts["Episodes/Download"] };
        }
    }
}
