using System.CommandLine;
using System.Globalization;
using Dornapel.Game;
using Dornapel.Game.Play;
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
        };
        var command = new Command("hear", "Record what the game sounds like.") { file, moves, seconds };
        command.SetAction(call =>
        {
            var options = StartOptions.From(call);
            using var session = new Session(options.ForGame());
            var clocks = session.Stage.Clocks;
            session.App.Audio.Played += name =>
                Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{clocks.Real.Now,6:0.00} {name}"));
            options.OpenIn(session);
            using var recorder = new Recorder(session.Mixer, OutFile.From(call, file));
            if (options.Level is not null && session.App.Scene.Play is { } play)
            {
                play.Lesson.SkipTutorial();
                foreach (var line in MoveScript.Run(play, Pass, call.GetValue(moves)!)) Console.Error.WriteLine(line);
            }
            Pass(call.GetValue(seconds));

            void Pass(double time)
            {
                var end = clocks.Real.Now + time;
                do
                {
                    clocks.Advance(Math.Min(Clock.Frame, end - clocks.Real.Now));
                    session.Mixer.WaitForSounds();
                    recorder.HearUntil(clocks.Real.Now);
                }
                while (clocks.Real.Now < end);
            }
        });
        return command;
    }
}
