/*
 * Builds the autoplay command, which opens the game's window and hands the play to the testers'
 * tools. The action checks the tester option and reads the first level before the window opens;
 * the window's callback then starts all features and waits for the first scene to arrive. From
 * there Begin takes one of two ways: an analysis, which repeats the first level, or the harness,
 * which plays from the first level to the last. Both finish in End, which prints a sentence and
 * asks the app to quit.
 */
using System.CommandLine;
using Dornapel.Game.App;
using Dornapel.Game.DevTools;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Desktop;

/// <summary>Lets a robot play in the window, and ends when the robot is done.</summary>
internal static class AutoPlayCommand
{
    public static Command Create()
    {
        var levels = SimulateCommand.Levels();
        var player = new Option<PlayerType>("--player") { Description = "The robot.", DefaultValueFactory = _ => PlayerType.SemiPro };
        player.AcceptOnlyFromAmong(StringComparer.OrdinalIgnoreCase, Enum.GetNames<PlayerType>());
        var speed = new Option<int>("--speed") { Description = "Play this many times as fast.", DefaultValueFactory = _ => 3 }.AtLeast(1);
        var folder = new Option<string>("--folder")
        { Description = "The folder for the records, inside the testers' folder.", DefaultValueFactory = _ => "reports" };
        var label = new Option<string?>("--label") { Description = "Added to the names of the files." };
        var analyse = new Option<int>("--analyse")
        { Description = "Play the first level K times, for a report.", HelpName = "K" }.AtLeast(1);
        var moves = new Option<int>("--moves") { Description = "The moves of each play of an analysis.", HelpName = "M" }.AtLeast(1);
        var command = new Command("autoplay", "For testers: let a robot play levels in the window, and keep records and pictures.")
        {
            levels, player, speed, folder, label, analyse, moves,
        };
        command.SetAction(call =>
        {
            var options = StartOptions.From(call);
            var (first, last) = call.GetValue(levels);
            if (!options.IsTester) throw new StorageException("Only testers can let a robot play. Add --tester.");
            // If reading the level throws, neither the data folder nor the window has been opened
            // yet. The harness needs only the number, but the level is read for both ways of
            // playing.
            var level = LevelFolder.Read($"{first}", options.Log);
            using var data = new DataFolder(options.Data, options.Log);
            PlayCommand.Play(options, data, isWide: false, (session, _) =>
            {
                session.Start(Game.Features.All(), skipsFirstLevel: true);
                var app = session.App;
                var tools = app.Find<TestersFeature>()!.Tools!;
                session.Stage.RunsUnwatched = true;

                // The robot starts once, after the first scene has started.
                IDisposable? waiting = null;
                // The listener disposes of its own subscription, so the variable must exist before
                // the lambda. It also relies on Arrived not calling back during Listen itself,
                // when the variable would still be null.
                waiting = app.SceneController.Arrived.Listen(_ =>
                {
                    waiting!.Dispose();
                    app.Game.Clocks.Real.After(0, () => Begin(app, tools));
                });
            });
            return 0;

            void Begin(GameApp app, TesterTools tools)
            {
                tools.Analysis.Finished += End;
                // The path is worked out when the harness finishes, not here, so it includes the
                // folder that SetSaveLocation sets further down.
                tools.Harness.Finished += () => End($"Records and pictures are in {tools.Files.PathOf(tools.Harness.saveLocation)}");
                // An int option that wasn't given reads as 0, so 0 means that no analysis is
                // wanted and the harness plays.
                if (call.GetValue(analyse) > 0)
                {
                    // An analysis uses neither --player nor the end of the level range. Without
                    // --moves, MaximumMoves is 0.
                    tools.Analysis.StartLevelTest(new(level, first)
                    {
                        AIautoPlayRepeatAmount = call.GetValue(analyse),
                        MaximumMoves = call.GetValue(moves),
                        CreatedreportFolder = call.GetValue(folder)!,
                        labeledWith = call.GetValue(label),
                        timeScale = call.GetValue(speed),
                    });
                    return;
                }
                tools.Harness.LastLevel = last;
                tools.Harness.FilePrefix = call.GetValue(label) ?? "";
                tools.Harness.SetSaveLocation(call.GetValue(folder)!);
                tools.Harness.SetTimeScale(call.GetValue(speed));
                tools.Harness.Start(call.GetValue(player), first);

                void End(string news)
                {
                    Console.WriteLine(news);
                    app.QuitWanted.Raise();
                }
            }
        });
        return command;
    }
}
