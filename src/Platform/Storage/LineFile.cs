using System.Text;
using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Storage;

/// <summary>
/// A file that lines are added to, by another thread, so that nobody waits for the disk. When it is full it takes the place of
/// the one before it. Lines that can't be written are lost, and nothing else happens.
/// </summary>
/// <param name="largest">In bytes. With the file before it, twice as much is kept.</param>
public sealed class LineFile(string path, int largest, Log log) : IDisposable
{
    /// <summary>More than this never wait for a disk that doesn't answer.</summary>
    private const int MostWaiting = 2000;

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);

    private readonly Lock gate = new();
    private List<string> waiting = [];
    private Task? writing;
    private bool hasFailed;

    public void Add(string line)
    {
        lock (gate)
        {
            if (waiting.Count < MostWaiting) waiting.Add(line);
            writing ??= Task.Run(WriteAll);
        }
    }

    /// <summary>Returns when all lines so far are written, or the disk has been given up on.</summary>
    public void Flush()
    {
        Task? last;
        lock (gate) last = writing;
        // Without a limit a wait may do the work itself, where no other thread has begun it.
        if (last is { Status: TaskStatus.WaitingToRun }) last.Wait();
        else last?.Wait(Patience);
    }

    public void Dispose() => Flush();

    private void WriteAll()
    {
        while (Take() is { } lines)
        {
            try
            {
                Write(lines);
                hasFailed = false;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                if (!hasFailed) log.Warn($"{path} can't be written: {e.Message}");
                hasFailed = true;
            }
        }
    }

    private List<string>? Take()
    {
        lock (gate)
        {
            var lines = waiting;
            waiting = [];
            if (lines.Count > 0) return lines;
            writing = null;
            return null;
        }
    }

    private void Write(List<string> lines)
    {
        foreach (var line in lines)
        {
            var bytes = Encoding.UTF8.GetBytes(line + "\n");
            if (new FileInfo(path) is { Exists: true } known && known.Length + bytes.Length > largest)
                File.Move(path, path + ".previous", overwrite: true);
            using var file = new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.ReadWrite);
            // A line that was cut off, as by a full disk, must not spoil the next one.
            if (file.Length > 0) file.Seek(-1, SeekOrigin.End);
            if (file.ReadByte() is not (-1 or '\n')) file.WriteByte((byte)'\n');
            file.Write(bytes);
        }
    }
}
