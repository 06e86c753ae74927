using System.Globalization;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Dornapel.Platform.Storage;

/// <summary>The device that the game runs on, at one moment. Memory is in bytes, and 0 if the system doesn't report it.</summary>
public sealed record Machine(string Name, string Model, long AvailableMemory, long TotalMemory)
{
    private const string LinuxMemory = "/proc/meminfo";

    /// <summary>An id that depends only on the device's name, but doesn't reveal it.</summary>
    public string Id => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Name)))[..32];

    public static Machine Read()
    {
        var (available, total) = Memory();
        return new(Environment.MachineName, $"{RuntimeInformation.OSDescription} {RuntimeInformation.OSArchitecture}", available, total);
    }

    private static (long Available, long Total) Memory()
    {
        if (!OperatingSystem.IsLinux())
        {
            var known = GC.GetGCMemoryInfo();
            return (known.TotalAvailableMemoryBytes - known.MemoryLoadBytes, known.TotalAvailableMemoryBytes);
        }
        try
        {
            var lines = File.ReadLines(LinuxMemory).Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToList();
            return (Bytes("MemAvailable:"), Bytes("MemTotal:"));

            long Bytes(string name) => 1024 * long.Parse(lines.First(line => line[0] == name)[1], CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidOperationException or FormatException)
        {
            return (0, 0);
        }
    }
}
