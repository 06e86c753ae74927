/*
 * Runs the game in a window, from reading the stored window place to saving the new one. The
 * session is built after the window, and its stage and input are handed to window.Run, which holds
 * the thread while the game is played. The using declarations dispose in reverse order, so the
 * speaker goes before the session it plays for, and the data folder goes last.
 */
using System.Runtime.InteropServices;
using System.Text;
using Dornapel.Game;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Window;

namespace Dornapel.Desktop;

/// <summary>Opens the window and plays.</summary>
internal static class PlayCommand
{
    private const string PlaceFile = "window.txt";

    public static void Run(StartOptions options)
    {
        using var data = new DataFolder(options.Data, options.Log);
        var place = data.Read(PlaceFile, bytes => WindowPlace.Parse(Encoding.UTF8.GetString(bytes)));
        using var window = new GameWindow("Dornapel", place, options.Log);
        using var session = new Session(options.ForGame(data));
        options.OpenIn(session);
        session.Input.TextHost = window.TextHost;
        window.Icon = session.Stage.Gallery["rewards/Coin"];
        if (options.Scene is { } scene) session.Stage.Root.Add(new SceneGuide(session.Stage, scene));
        using var speaker = new Speaker(session.Mixer, options.Log);
        session.Game.Clocks.Real.After(0.5, session.Sounds.ReadAhead);
        Rehearsal.Begin();
        window.Paused += () =>
        {
            session.Mixer.IsPaused = true;
            session.Game.Pause();
        };
        window.Resumed += () => session.Mixer.IsPaused = false;

        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Close);
        using var end = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Close);
        window.Run(session.Stage, session.Input);
        data.Replace(PlaceFile, Encoding.UTF8.GetBytes(window.Place.ToString()));

        void Close(PosixSignalContext signal)
        {
            // Cancelling the signal's default handling keeps the process alive, so Run can return,
            // the window's place is saved and everything is disposed.
            signal.Cancel = true;
            window.Close();
        }
    }
}
