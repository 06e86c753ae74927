/*
 * Gives the level store its download functions, and fetches the remote configuration when the
 * cloud is online or comes online. The scene waits share one flag with that fetch, so the first
 * scene holds until there is an answer, no connection or the time limit is reached.
 */
using Dornapel.Platform.Storage;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.App;

/// <summary>Downloads the remote configuration, newer levels and changed numbers of moves. The game also works without them.</summary>
public sealed class DownloadsFeature : IFeature
{
    private const double MaxSecondsToWait = 3;

    public void PlugInto(GameApp app)
    {
        var game = app.Game;
        var remote = app.Game.RemoteConfiguration;
        app.Levels.Files.Downloads = new((path, _) => Fetch(path), game.Log);
        app.Levels.MovesDownloader.Download = Fetch;
        app.Levels.Files.Downloads.FatchLevel(game.MyDB.CurrentLevel);

        // A skipped configuration counts as answered, since Configure then returns without
        // fetching and the flag would stay false.
        var isAnswered = remote.IsSkipped;
        foreach (var scene in (MyScenes[])[MyScenes.LevelScene, MyScenes.Match3Scene])
            app.Sockets.SceneWaits.Add(new(scene, "the remote configuration", IsInitlized, MaxSecondsToWait));
        game.CloudInit.AddInitAction(Configure, app.Life);
        game.Cloud.OnlineChanged += Configure;

        // Only the first scene after the start waits.
        bool IsInitlized() => isAnswered || !game.Cloud.IsOnline || app.SceneController.CameFrom != MyScenes.Start;

        void Configure()
        {
            if (remote.IsSkipped || !game.Cloud.IsOnline) return;
            game.Cloud.Fetch(RemoteConfiguration.File).ThenWith(app.Life, game.Log, file =>
            {
                isAnswered = true;
                game.Log.Debug(file.HasFailed ? "Fetch encountered an error." : "Fetch completed successfully!");
                // A failure ends the wait too, but leaves the configuration as it is. A file that
                // is merely absent activates an empty one.
                if (!file.HasFailed) remote.Activate(file.IsThere ? file.Value.ToText() : "{}");
            });
        }

        async Task<string> Fetch(string name)
        {
            var file = await game.Cloud.Fetch(name);
            if (file.IsThere) return file.Value.ToText();
            // A missing file isn't a failure: there is nothing to download.
            if (file.IsMissing) return "";
            // Any other status throws, so callers can tell a failed download from the empty text
            // of a missing file.
            throw new IOException($"{file.Status}");
        }
    }
}
