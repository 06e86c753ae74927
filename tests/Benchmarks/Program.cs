using System.Diagnostics;
using Dornapel.Benchmarks;
using Dornapel.Platform.Art;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

const int Frames = 600;
const string Usage = """
    ./play measure                                           a stored grant, the start of a level, a move, an edit, a busy board
    ./play measure edits                                     only the editor
    ./play measure online [CONNECTIONS [SECONDS [PLAYERS]]]  the server
    ./play measure finders                                   teams and playmates among many
    ./play measure year                                      driven players live through a year (docs/driving.md)
    With a screen, or under xvfb-run:
    ./play measure home|chat|rooms                           only those
    ./play measure screens [SCENES] [steps] [work]           draws every screen
    ./play measure memory [MINUTES [SEED]]                   plays for two hours
    ./play measure start                                     starts the game
    """;

Terminal.SpeakUtf8();
if (args is ["online", .. var sizes])
{
    OnlineBenchmark.Run([.. sizes.Select(int.Parse)]);
    return;
}

if (args is ["finders"])
{
    Finders.Measure(new(Path.GetFullPath("assets")));
    return;
}

if (args is ["year", .. var wishes])
{
    Environment.ExitCode = Years.Live(wishes) ? 0 : 1;
    return;
}

if (args is ["screens", .. var which])
{
    Screens.Measure(Window(), new(Path.GetFullPath("assets")), which);
    return;
}

if (args is ["memory", .. var numbers])
{
    Memory.Measure(Window(), numbers is [var minutes, ..] ? int.Parse(minutes) : 120, numbers is [_, var seed] ? ulong.Parse(seed) : 1);
    return;
}

if (args is ["start"])
{
    Starts.Measure();
    return;
}

if (args is ["rooms"])
{
    Rooms.Measure(Window(), Path.GetFullPath("assets"));
    return;
}

if (args is ["home"])
{
    HomeFrames.Measure(Window(), new(Path.GetFullPath("assets")));
    return;
}

if (args is ["chat"])
{
    Chats.Measure(Window(), new(Path.GetFullPath("assets")));
    return;
}

if (args is ["edits"])
{
    Edits.Measure(Canvases.OnProcessor(1600, 900));
    return;
}

if (args.Length > 0)
{
    Console.WriteLine(Usage);
    Environment.ExitCode = args is ["--help" or "-h"] ? 0 : 1;
    return;
}

Grants.Measure();
var assets = Path.GetFullPath("assets");
var clips = ClipLibrary.Load(new(assets), Log.Silent);
LevelStart.Measure(assets, clips);
Moves.Measure(clips);
Edits.Measure(Canvases.OnProcessor(1600, 900));
Lists.Measure(Canvases.OnProcessor(540, 960), assets);
Fireworks.Measure("processor", Canvases.OnProcessor(540, 960), assets);
Measure("processor", 540, 960, Canvases.OnProcessor(540, 960));
Measure("processor", 1080, 1920, Canvases.OnProcessor(1080, 1920));
if (Canvases.OnGraphicsProcessor(1080, 1920) is { } graphics)
{
    Measure("OpenGL", 540, 960, graphics);
    Measure("OpenGL", 1080, 1920, graphics);
}
else
{
    Console.WriteLine("OpenGL: no window can be opened here. Try it under xvfb-run.");
}

static Canvases Window() => Canvases.OnGraphicsProcessor(540, 960) ?? Canvases.OnProcessor(540, 960);

void Measure(string name, int width, int height, Canvases canvases)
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
        screen.Count(frame);
        Draw();
        times[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
    bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
    Array.Sort(times);
    // The quickest frame is what drawing costs; the others were disturbed by whatever else this machine does.
    Console.WriteLine($"{name,-10} {width,4} x {height,4}: {times[0],4:0.0} ms a frame, half take {times[Frames / 2],4:0.0} or less; "
        + $"{bytes / Frames} bytes allocated in each, {Environment.WorkingSet >> 20} MB in all");

    bool Draw()
    {
        stage.Clocks.Advance(1 / 60.0);
        var isComplete = stage.Draw(canvases.Canvas, width, height);
        canvases.Finish();
        return isComplete;
    }
}
