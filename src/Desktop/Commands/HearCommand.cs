using System.CommandLine;
using System.Globalization;
using Dornapel.Game;
using Dornapel.Game.Play;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Time;

namespace Dornapel.Desktop;

/// <summary>Records the sounds of the game, and lists them with their times. It needs no loudspeaker.</summary>
internal static class HearCommand
{
    public static Command Create()
    {
        var file = new Argument<string>("OUT.wav") { Description = "The recording to write." };
        var moves = new Option<string>("--moves")
        {
            Description = "Moves to play on the level, as for ./play board.",
            DefaultValueFactory = _ => "",
        };
        var seconds = new Option<double>("--seconds")
        {
            Description = "Keep recording for this long after the last move.",
            HelpName = "SECONDS",
            DefaultValueFactory = _ => 2,
        }.AtLeast(0);
        var command = new Command("hear", "Record the sounds of the game.") { file, moves, seconds };
        command.SetAction(call =>
        {
            var options = StartOptions.From(call);
            var path = OutFile.From(call, file);
            // The level is read before the recorder opens the file, so that a broken level doesn't erase an earlier recording.
            if (options.Level is { } named) LevelFolder.Read(named, options.Log);
            using var session = new Session(options.ForGame());
            var clocks = session.Stage.Clocks;
            using var recorder = new Recorder(session.Mixer, path);
            KeepRecording();
            session.App.Audio.Played += name =>
                Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{clocks.Real.Now,6:0.00} {name}"));
            options.OpenIn(session);
            if (options.Level is not null && session.App.Scene.Play is { } play)
            {
                play.Lesson.SkipTutorial();
                foreach (var line in MoveScript.Run(play, LetTimePass, call.GetValue(moves)!)) Console.Error.WriteLine(line);
            }
            LetTimePass(call.GetValue(seconds));

            // Records frame by frame. Otherwise all sounds of a long step, such as the setup of a scene, would start together in the file.
            void KeepRecording()
            {
                session.Mixer.WaitForSounds();
                recorder.RecordUntil(clocks.Real.Now);
                clocks.Real.After(Clock.Frame, KeepRecording);
            }

            void LetTimePass(double time)
            {
                var end = clocks.Real.Now + time;
                while (clocks.Real.Now < end) clocks.Advance(Math.Min(Clock.Frame, end - clocks.Real.Now));
            }
        });
        return command;
    }
}
