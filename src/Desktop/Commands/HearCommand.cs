using System.CommandLine;
using System.Globalization;
using Dornapel.Game;
using Dornapel.Game.Play;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Time;

namespace Dornapel.Desktop;

/// <summary>Records what a play sounds like, and lists what is heard when. Needs no loudspeaker.</summary>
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
            Description = "Listen for so long after the last move.",
            HelpName = "SECONDS",
            DefaultValueFactory = _ => 2,
        }.From(0);
        var command = new Command("hear", "Record what the game sounds like.") { file, moves, seconds };
        command.SetAction(call =>
        {
            var options = StartOptions.From(call);
            var recording = OutFile.From(call, file);
            // Before the file is begun: a level that can't be read leaves an earlier recording alone.
            if (options.Level is { } named) LevelFolder.Read(named, options.Log);
            using var session = new Session(options.ForGame());
            var clocks = session.Stage.Clocks;
            using var recorder = new Recorder(session.Mixer, recording);
            Hear();
            session.App.Audio.Played += name =>
                Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{clocks.Real.Now,6:0.00} {name}"));
            options.OpenIn(session);
            if (options.Level is not null && session.App.Scene.Play is { } play)
            {
                play.Lesson.SkipTutorial();
                foreach (var line in MoveScript.Run(play, Pass, call.GetValue(moves)!)) Console.Error.WriteLine(line);
            }
            Pass(call.GetValue(seconds));

            // Much time may pass at once, as while a scene is set up. What sounds then stands in the file where it was heard.
            void Hear()
            {
                session.Mixer.WaitForSounds();
                recorder.HearUntil(clocks.Real.Now);
                clocks.Real.After(Clock.Frame, Hear);
            }

            void Pass(double time)
            {
                for (var end = clocks.Real.Now + time; clocks.Real.Now < end;)
                    clocks.Advance(Math.Min(Clock.Frame, end - clocks.Real.Now));
            }
        });
        return command;
    }
}
