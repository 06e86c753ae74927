/*
 * Runs the game in a window, from the start to the stored window position. Run opens the player's
 * data and calls Play, which creates the window and the links to the outside and then calls
 * PlayOnce until no restart is wanted. The window outlives these restarts, while each start gets a
 * fresh session. If the data can't be opened, Run passes a shortcut to the running game or shows a
 * notice instead. EditCommand also uses Play, with its own data folder and its own opening
 * callback.
 */
using System.Runtime.InteropServices;
using System.Text;
using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Outside;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Window;

namespace Dornapel.Desktop;

/// <summary>Opens the window and plays.</summary>
internal static class PlayCommand
{
    /// <summary>
    /// The file lies in the data folder that Play is given, so the editor remembers a window place
    /// of its own.
    /// </summary>
    private const string PlaceFile = "window.txt";

    public static int Run(StartOptions options)
    {
        try
        {
            using var data = new DataFolder(options.Data, options.Log);
            Play(options, data, isWide: false, (session, window) =>
            {
                // The backdrop belongs to the normal start only. With a scene or a level named,
                // that is opened directly.
                if (options is { SceneName: null, Level: null }) ShowBakery(session, window);
                var smallScene = options.OpenIn(session);
                if (smallScene is not null) session.Stage.Root.Add(new SceneGuide(session.Stage, smallScene));
            });
            return 0;
        }
        catch (StorageException refusal)
        {
            // If the game is already running, the shortcut opens there.
            var isOpenedThere = options.Open is { } shortcut && ShortcutRelay.Send(options.Data ?? DataFolder.UsualPath(), shortcut);
            // Handing over the shortcut counts as success. Without a shortcut, or if nobody takes
            // it, the refusal is printed and shown.
            if (isOpenedThere) return 0;
            Console.Error.WriteLine(refusal.Message);
            Show(refusal, options);
            return 1;
        }
    }

    /// <summary>Draws the loading screen's backdrop once. The window keeps showing it while the features are plugged in.</summary>
    private static void ShowBakery(Session session, GameWindow window)
    {
        var bakery = session.Stage.Root.Add(StartSceneController.Backdrop(session.Stage));
        window.Show(session.Stage);
        // The backdrop has been drawn by now, so it can leave the stage. What is opened next
        // doesn't have it underneath.
        bakery.Remove();
    }

    /// <summary>Shows why the game can't start, for players without a terminal. The window changes none of the player's data.</summary>
    private static void Show(StorageException refusal, StartOptions options)
    {
        try
        {
            using var window = new GameWindow("Dornapel", remembered: null, options.Log);
            // ForGame gets no data folder here, because opening that folder is what has just
            // failed.
            using var session = new Session(options.ForGame() with { Outside = new() { Locales = Locale.OfTheSystem() } });
            Words message = refusal.Message;
            if (refusal.Translatable is { } sentence)
            {
                // The stored preferences are copied into this session before the language feature
                // is plugged in, and the sentence is looked up last, so that it can follow the
                // player's language.
                session.Game.Preferences.CopyFrom(options.Data ?? DataFolder.UsualPath(), "player");
                session.App.Plug(new LanguageFeature());
                message = session.Stage.Texts[sentence.Sentence, ("0", sentence.Value)];
            }
            var notice = new Notice(session.App.Ui, session.Stage.Texts["Notice/Title"], message);
            notice.Closed += window.Close;
            session.App.Ui.Open(notice);
            RunUntilClosed(window, session);
        }
        catch (NoDisplayException)
        {
            // Without a display, the message in the terminal has to do.
        }
    }

    /// <param name="open">Opens the first screen.</param>
    public static void Play(StartOptions options, DataFolder data, bool isWide, Action<Session, GameWindow> open)
    {
        Preloader.ReadFigures();
        var hasStoredPictures = Directory.Exists(data.PathOf("pictures"));
        // A picture is drawn ahead only if the data folder has no folder of stored pictures.
        if (!hasStoredPictures) Preloader.DrawAPicture();
        var place = data.Read(PlaceFile, bytes => WindowPlace.Parse(Encoding.UTF8.GetString(bytes)));
        using var window = new GameWindow("Dornapel", place, options.Log, isWide);
        using var notices = new BusNotices("Dornapel", BusNotices.SessionBus, options.Log);
        using var downloads = new WebDownloads();
        var outside = new OutsideWorld
        {
            Browser = new SystemBrowser(),
            Notices = notices,
            Downloads = downloads,
            Locales = Locale.OfTheSystem(),
        };
        var game = options.ForGame(data) with { OpenDateSettings = DateSettings.Open, Outside = outside };
        // The window, the notices and the downloads are created once, outside the loop. An
        // exception from here on skips the last line of the method, and the window's place isn't
        // stored.
        var isRestartWanted = PlayOnce(game, options.Data, window, open);
        while (isRestartWanted)
        {
            options.Log.Info("The game restarts.");
            // The shortcut was only for the first start.
            game = game with { Open = null };
            isRestartWanted = PlayOnce(game, options.Data, window, open);
        }
        data.Replace(PlaceFile, Encoding.UTF8.GetBytes(window.Place.ToString()));
    }

    /// <param name="namedData">The data folder, if the player has given one on the command line.</param>
    /// <returns>Whether the game wants to restart.</returns>
    private static bool PlayOnce(GameOptions options, string? namedData, GameWindow window, Action<Session, GameWindow> open)
    {
        using var session = new Session(options);
        // This is set before the callback runs, so the callback can replace it. The editor does so
        // to ask about unsaved work first.
        window.MayClose = () => session.App.MayClose();
        open(session, window);
        session.Input.TextHost = window.TextHost;
        using var speaker = new Speaker(session.Mixer, session.Game.Clocks.Real, options.Log);
        session.Game.Clocks.Real.After(seconds: 0.5, () => session.Sounds.WarmUp("ButtonTap"));
        Preloader.PlayLevels();
        window.Paused += () =>
        {
            session.Mixer.IsPaused = true;
            session.Game.Pause();
        };
        window.Minimised += session.Game.Minimised.Raise;
        window.Resumed += session.Game.Resumed.Raise;
        window.Resumed += () => session.Mixer.IsPaused = false;
        DesktopEntry.KeepUpToDate(session.App, namedData);
        // A shortcut from a second start is posted to the mailbox of the game's clocks, so the
        // window and the shortcuts are touched when the game handles its mailbox, not within the
        // relay's callback. The using ends the listening before the session is disposed.
        using var relay = ShortcutRelay.Listen(options.Data!.Path, options.Log, command => session.Game.Clocks.Mailbox.Post(() =>
        {
            window.Raise();
            session.App.Shortcuts.CheckForUserShortcutInputCommandWhileAppInBackground(command);
        }));

        RunUntilClosed(window, session);
        // The flag is read after the window has closed but before the using disposes the session.
        // True makes Play start another one.
        return session.App.IsRestartWanted;
    }

    /// <summary>
    /// Both the game and the notice of a refused start run through here. The signal handlers are
    /// registered just for the time of the run, and disposing them restores the usual behaviour.
    /// </summary>
    private static void RunUntilClosed(GameWindow window, Session session)
    {
        window.Icon = session.Stage.Gallery["rewards/Coin"];
        session.App.QuitWanted.Listen(window.Close);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Close);
        using var end = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Close);
        using var closedTerminal = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Close);
        window.Run(session.Stage, session.Input);

        void Close(PosixSignalContext signal)
        {
            // Cancelling keeps the signal from ending the process at once. After SIGTERM, for
            // example, the window closes, Run returns, PlayOnce disposes its session, and Play
            // stores the window's place.
            signal.Cancel = true;
            window.Close();
            // Except after Ctrl+C, Windows ends the program as soon as this handler returns, but the game still has to store its data.
            if (OperatingSystem.IsWindows() && signal.Signal != PosixSignal.SIGINT) new ManualResetEvent(false).WaitOne();
        }
    }
}
