using System.CommandLine;
using System.Diagnostics;
using Dornapel.Benchmarks;
using Dornapel.Platform.Art;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

const int Frames = 600;
var files = new AssetFiles(Path.GetFullPath("assets"));
var assets = files.PathOf("");

Terminal.SpeakUtf8();
var connections = new Argument<int>("CONNECTIONS") { DefaultValueFactory = _ => 10_000 }.From(1);
var seconds = new Argument<int>("SECONDS") { Description = "Of each stretch.", DefaultValueFactory = _ => 20 }.From(1);
var players = new Argument<int>("PLAYERS") { Description = "On the leaderboard.", DefaultValueFactory = _ => 1_000_000 }.From(1);
var minutes = new Argument<int>("MINUTES") { DefaultValueFactory = _ => 120 }.From(1);
var seed = new Argument<ulong>("SEED") { DefaultValueFactory = _ => 1 }.From(0UL);
var wishes = Words("WISHES", "Casts, \"steps\" to print each, and figures such as seed=3. docs/driving.md shows some.", Years.Knows);
var scenes = Words("SCENES", "Their names; \"steps\" for each of their steps too, \"work\" for the processor's time.", Screens.Knows);
var program = new RootCommand(
    "How fast the game is: without a command a stored grant, the start of a level, a move, an edit and a busy board.")
{
    Measuring("edits", "Only the editor.", _ => Edits.Measure(DrawingTarget.OnProcessor(1600, 900))),
    Measuring("online", "The server under load.", call => OnlineBenchmark.Run(
        call.GetValue(connections), call.GetValue(seconds), call.GetValue(players)), connections, seconds, players),
    Measuring("finders", "Teams and playmates among many.", _ => Finders.Measure(files)),
    Measuring("year", "Driven players live through a year.", call =>
    {
        if (!Years.Live(call.GetValue(wishes)!)) Environment.ExitCode = 1;
    }, wishes),
    Measuring("home", "Frames of the home. Needs a screen, or xvfb-run.", _ => HomeFrames.Measure(Window(), files)),
    Measuring("chat", "A long chat. Needs a screen, or xvfb-run.", _ => Chats.Measure(Window(), files)),
    Measuring("rooms", "Every room. Needs a screen, or xvfb-run.", _ => Rooms.Measure(Window(), assets)),
    Measuring("screens", "Draws every screen. Needs a screen, or xvfb-run.", call =>
        Screens.Measure(Window(), files, call.GetValue(scenes)!), scenes),
    Measuring("memory", "Plays for two hours. Needs a screen, or xvfb-run.", call =>
        Memory.Measure(Window(), call.GetValue(minutes), call.GetValue(seed)), minutes, seed),
    Measuring("start", "Starts the game. Needs a screen, or xvfb-run.", _ => Starts.Measure()),
};
program.HelpName = "./play measure";
program.SetAction(_ => MeasureRules());
var words = program.Parse(args);
if (CommandLineErrors.Find(words) is { } misuse)
{
    Terminal.Remark(misuse);
    return 1;
}
return Math.Max(words.Invoke(), Environment.ExitCode);

static Command Measuring(string name, string description, Action<ParseResult> measure, params Argument[] inputs)
{
    var command = new Command(name, description);
    foreach (var input in inputs) command.Add(input);
    command.SetAction(measure);
    return command;
}

static Argument<string[]> Words(string name, string description, Func<string, bool> knows)
{
    var words = new Argument<string[]>(name) { Description = description, Arity = ArgumentArity.ZeroOrMore };
    words.Validators.Add(given =>
    {
        if (given.Tokens.FirstOrDefault(word => !knows(word.Value)) is { } unknown)
            given.AddError($"{unknown.Value} is none of the {name}.");
    });
    return words;
}

void MeasureRules()
{
    Grants.Measure();
    var clips = ClipLibrary.Load(new(assets), Log.Silent);
    LevelStart.Measure(assets, clips);
    Moves.Measure(clips);
    Edits.Measure(DrawingTarget.OnProcessor(1600, 900));
    Lists.Measure(DrawingTarget.OnProcessor(540, 960), assets);
    Fireworks.Measure("processor", DrawingTarget.OnProcessor(540, 960), assets);
    Measure("processor", 540, 960, DrawingTarget.OnProcessor(540, 960));
    Measure("processor", 1080, 1920, DrawingTarget.OnProcessor(1080, 1920));
    if (DrawingTarget.OnGraphicsProcessor(1080, 1920) is { } graphics)
    {
        Measure("OpenGL", 540, 960, graphics);
        Measure("OpenGL", 1080, 1920, graphics);
    }
    else
    {
        Console.WriteLine("OpenGL: no window can be opened here. Try it under xvfb-run.");
    }
}

static DrawingTarget Window() => DrawingTarget.OnGraphicsProcessor(540, 960) ?? DrawingTarget.OnProcessor(540, 960);

void Measure(string name, int width, int height, DrawingTarget target)
{
    var log = new Log((_, line) => Console.WriteLine(line));
    using var gallery = new Gallery(Path.Combine(assets, "art"), null, log);
    using var lettering = new Lettering(Path.Combine(assets, "font", "Sugar-Bold.ttf"));
    using var stage = new Stage(new Clocks(), gallery, lettering);
    var screen = new PlayScreen(stage);
    var times = new double[Frames];
    for (var warm = 0; warm < 60 || !Draw(); warm++) gallery.WaitForPictures();
    var bytes = GC.GetAllocatedBytesForCurrentThread();
    for (var frame = 0; frame < Frames; frame++)
    {
        var start = Stopwatch.GetTimestamp();
        screen.CountMovesDown(frame);
        Draw();
        times[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
    bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
    Array.Sort(times);
    // The fastest frame shows the cost of drawing; the others were delayed by other work on this device.
    Console.WriteLine($"{name,-10} {width,4} x {height,4}: {times[0],4:0.0} ms a frame, half take {times[Frames / 2],4:0.0} or less; "
        + $"{bytes / Frames} bytes allocated in each, {Environment.WorkingSet >> 20} MB in all");

    bool Draw()
    {
        stage.Clocks.Advance(1 / 60.0);
        var isComplete = stage.Draw(target.Canvas, width, height);
        target.Finish();
        return isComplete;
    }
}
