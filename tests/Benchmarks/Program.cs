/*
 * Parses the command line and runs one measurement, or the basic series if no command is named.
 * The arguments are declared first, then attached to their commands, whose actions read the values
 * back through the same objects. Mistakes in the words are reported before anything runs. The exit
 * code combines the parser's result with Environment.ExitCode, which measurements set when they
 * fail. MeasureBusyBoard, the last step of the basic series, times PlayScreen on several surfaces.
 */
using System.CommandLine;
using System.Diagnostics;
using Dornapel.Benchmarks;
using Dornapel.Platform.Art;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

// At 60 frames a second this is ten seconds of play, in which the moves count down from 99 to 90.
const int Frames = 600;
// The path is relative to the working directory, so the program must be started from the folder
// that contains assets.
var files = new AssetFiles(Path.GetFullPath("assets"));
var assetsFolder = files.PathOf("");

Terminal.SpeakUtf8();
// An argument has two uses: CommandOf adds it to a command, and GetValue reads it from the parsed
// line. A new one needs both. The words fill the arguments in the order they are added, so "online
// 500 10" means 500 connections and 10 seconds, with the default of 1,000,000 players.
var connections = new Argument<int>("CONNECTIONS") { DefaultValueFactory = _ => 10_000 }.AtLeast(1);
var seconds = new Argument<int>("SECONDS") { Description = "Of each measurement.", DefaultValueFactory = _ => 20 }.AtLeast(1);
var players = new Argument<int>("PLAYERS") { Description = "On the leaderboard.", DefaultValueFactory = _ => 1_000_000 }.AtLeast(1);
var minutes = new Argument<int>("MINUTES") { DefaultValueFactory = _ => 120 }.AtLeast(1);
var seed = new Argument<ulong>("SEED") { DefaultValueFactory = _ => 1 }.AtLeast(0UL);
var wishes = WordsArgument(
    "WISHES", "Who plays, such as Team; \"steps\" to print each step; figures such as seed=3. See docs/driving.md.", Years.Knows);
var scenes = WordsArgument(
    "SCENES", "Names of scenes; \"steps\" to include each of their steps; \"work\" to measure processor time.", Screens.Knows);
var program = new RootCommand(
    "Measures how fast the game is: by default, a stored reward, the start of a level, a move, an edit and a busy board.")
{
    CommandOf("edits", "Only the editor.", _ => Edits.Measure(DrawingSurface.OnProcessor(1600, 900))),
    CommandOf("online", "The server under load.",
        call => OnlineBenchmark.Run(call.GetValue(connections), call.GetValue(seconds), call.GetValue(players)),
        connections, seconds, players),
    CommandOf("finders", "The search for teams and playmates among 2,000 players.", _ => Finders.Measure(files)),
    CommandOf("year", "Driven players live through a year.", call =>
    {
        // The action returns no value, so a failure is passed on through the exit code of the
        // environment.
        if (!Years.Live(call.GetValue(wishes)!)) Environment.ExitCode = 1;
    }, wishes),
    CommandOf("home", "Frames of the home. Needs a screen, or xvfb-run.", _ => HomeFrames.Measure(Window(), files)),
    CommandOf("chat", "A long chat. Needs a screen, or xvfb-run.", _ => Chats.Measure(Window(), files)),
    CommandOf("rooms", "Every room. Needs a screen, or xvfb-run.", _ => Rooms.Measure(Window(), assetsFolder)),
    CommandOf("screens", "Draws every screen. Needs a screen, or xvfb-run.",
        call => Screens.Measure(Window(), files, call.GetValue(scenes)!), scenes),
    CommandOf("memory", "Plays for two hours. Needs a screen, or xvfb-run.",
        call => Memory.Measure(Window(), call.GetValue(minutes), call.GetValue(seed)), minutes, seed),
    CommandOf("start", "Starts the game. Needs a screen, or xvfb-run.", _ => Starts.Measure()),
};
program.HelpName = "./play measure";
program.SetAction(_ => MeasureBasics());
var parsed = program.Parse(args);
// This has to come before Invoke, so that a mistyped command measures nothing.
if (CommandLineErrors.Find(parsed) is { } misuse)
{
    Terminal.Remark(misuse);
    return 1;
}
// Max keeps a failure from either source: 0 from the parser and 1 from a measurement give 1.
var exitCode = parsed.Invoke();
// A measurement that fails sets Environment.ExitCode.
return Math.Max(exitCode, Environment.ExitCode);

static Command CommandOf(string name, string description, Action<ParseResult> measure, params Argument[] arguments)
{
    var command = new Command(name, description);
    foreach (var argument in arguments) command.Add(argument);
    command.SetAction(measure);
    return command;
}

// Zero words are allowed, and both commands that use this then take everything: all casts or all
// scenes.
static Argument<string[]> WordsArgument(string name, string description, Func<string, bool> isKnown)
{
    var words = new Argument<string[]>(name) { Description = description, Arity = ArgumentArity.ZeroOrMore };
    words.Validators.Add(given =>
    {
        // Only the first unknown word is reported, even if there are several.
        if (given.Tokens.FirstOrDefault(word => !isKnown(word.Value)) is { } unknown)
            given.AddError($"{unknown.Value} is none of the {name}.");
    });
    return words;
}

void MeasureBasics()
{
    Grants.Measure();
    // The clips are loaded once, outside the measurements, and shared by the next two that need
    // them.
    var clips = ClipLibrary.Load(files, Log.Silent);
    LevelStart.Measure(assetsFolder, clips);
    Moves.Measure(clips);
    Edits.Measure(DrawingSurface.OnProcessor(1600, 900));
    Lists.Measure(DrawingSurface.OnProcessor(540, 960), assetsFolder);
    Fireworks.Measure("processor", DrawingSurface.OnProcessor(540, 960), assetsFolder);
    MeasureBusyBoard("processor", 540, 960, DrawingSurface.OnProcessor(540, 960));
    MeasureBusyBoard("processor", 1080, 1920, DrawingSurface.OnProcessor(1080, 1920));
    // One surface serves both sizes here: the smaller board is drawn on the large surface with a
    // smaller width and height. On the processor, each size has a surface of its own.
    if (DrawingSurface.OnGraphicsProcessor(1080, 1920) is { } graphics)
    {
        MeasureBusyBoard("OpenGL", 540, 960, graphics);
        MeasureBusyBoard("OpenGL", 1080, 1920, graphics);
    }
    else
    {
        Console.WriteLine("OpenGL: no window can be opened here. Try it under xvfb-run.");
    }
}

// Without a window the measurement still runs, but on the processor, so its times then say nothing
// about OpenGL.
static DrawingSurface Window() => DrawingSurface.OnGraphicsProcessor(540, 960) ?? DrawingSurface.OnProcessor(540, 960);

void MeasureBusyBoard(string name, int width, int height, DrawingSurface surface)
{
    var log = new Log((_, line) => Console.WriteLine(line));
    // Without a cache folder, the pictures are prepared anew for each board. The loop below draws
    // until a frame is complete, which keeps that loading out of the times.
    using var gallery = new Gallery(Path.Combine(assetsFolder, "art"), cacheFolder: null, log);
    using var lettering = new Lettering(Path.Combine(assetsFolder, "font", "Sugar-Bold.ttf"));
    using var stage = new Stage(new Clocks(), gallery, lettering);
    var screen = new PlayScreen(stage);
    var times = new double[Frames];
    while (!Draw()) gallery.WaitForPictures();

    // Read after the array is made and the pictures are loaded, so neither counts. Allocations on
    // other threads aren't included.
    var allocatedBefore = GC.GetAllocatedBytesForCurrentThread();
    for (var frame = 0; frame < Frames; frame++)
    {
        var start = Stopwatch.GetTimestamp();
        screen.UpdateMoves(frame);
        Draw();
        times[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
    // Read before the sorting and printing, whose own allocations would otherwise be added.
    var bytes = GC.GetAllocatedBytesForCurrentThread() - allocatedBefore;
    // After sorting, index 0 is the fastest frame and index 300 the median.
    Array.Sort(times);
    // The fastest frame shows the cost of drawing; the others were delayed by other work on this device.
    Console.WriteLine($"{name,-10} {width,4} x {height,4}: {times[0],4:0.0} ms a frame, half take {times[Frames / 2],4:0.0} or less; "
        + $"{bytes / Frames} bytes allocated in each, {Environment.WorkingSet >> 20} MB in all");

    bool Draw()
    {
        // The clock moves by a fixed step, not by the real time, so a slow device draws the same
        // pictures as a fast one.
        stage.Clocks.Advance(1 / 60.0);
        var isComplete = stage.Draw(surface.Canvas, width, height);
        // Finishing the surface belongs to the timed part of a frame, as it happens before Draw
        // returns.
        surface.Finish();
        return isComplete;
    }
}
