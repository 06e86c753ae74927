using System.Buffers.Binary;
using System.Diagnostics;

namespace Dornapel.Tests.Desktop;

/// <summary>A screen in memory, with a mouse that the tests move.</summary>
internal sealed class VirtualScreen : IDisposable
{
    public const int Width = 1280;
    public const int Height = 1000;

    public string Name { get; }

    private readonly TempFolder folder = new();
    private readonly Process server;

    public VirtualScreen()
    {
        // The server chooses a free display number itself, and reports it.
        server = Start("Xvfb", "-displayfd", "1", "-screen", "0", $"{Width}x{Height}x24", "-fbdir", folder.Path, "-nolisten", "tcp");
        Name = $":{server.StandardOutput.ReadLine()}";
    }

    public static bool IsPossible => Has("Xvfb") && Has("xdotool");

    public Process Start(string program, params string[] words)
    {
        var start = new ProcessStartInfo(program, words) { RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment["DISPLAY"] = Name;
        start.Environment.Remove("WAYLAND_DISPLAY");
        return Process.Start(start)!;
    }

    public void Click(int x, int y)
    {
        using var mouse = Start("xdotool", "mousemove", $"{x}", $"{y}", "click", "1");
        mouse.WaitForExit();
    }

    /// <summary>The colour of a point of the screen, as red, green, blue.</summary>
    public (int Red, int Green, int Blue) this[int x, int y]
    {
        get
        {
            // The server keeps its picture in a file: a header of numbers, a table of colours, then blue, green, red and an unused byte for
            // each point.
            using var file = new FileStream(folder.PathOf("Xvfb_screen0"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            var head = new byte[100];
            file.ReadExactly(head);
            int Number(int place) => BinaryPrimitives.ReadInt32BigEndian(head.AsSpan(place * 4));
            var headerSize = Number(0);
            var bytesPerLine = Number(12);
            var colours = Number(19);
            const int bytesPerColour = 12;
            const int bytesPerPoint = 4;
            file.Position = headerSize + colours * bytesPerColour + y * bytesPerLine + x * bytesPerPoint;
            var point = new byte[bytesPerPoint];
            file.ReadExactly(point);
            return (point[2], point[1], point[0]);
        }
    }

    public void Dispose()
    {
        server.Kill();
        server.WaitForExit();
        server.Dispose();
        folder.Dispose();
    }

    private static bool Has(string program) => (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator)
        .Any(folder => File.Exists(Path.Combine(folder, program)));
}
