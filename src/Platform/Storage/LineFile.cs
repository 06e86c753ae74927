using System.Text;
using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Storage;

/// <summary>
/// A log file. Another thread writes it, so that nobody waits for the disk. Once the file is full, it is kept as the previous file, and
/// a new one begins. Lines that can't be written are dropped.
/// </summary>
/// <param name="maxBytes">The size of a full file. With the previous file, twice as much is kept.</param>
public sealed class LineFile(string path, int maxBytes, Log log) : IDisposable
{
    /// <summary>At most this many lines wait for a disk that doesn't answer.</summary>
    private const int MaxWaitingLines = 2000;

    private static readonly TimeSpan Timeout = TimeSpan.FromSeconds(2);

    private readonly Lock gate = new();
    private List<string> waiting = [];
    private Task? writing;
    private bool hasFailed;

    public void Add(string line)
    {
        lock (gate)
        {
            if (waiting.Count < MaxWaitingLines) waiting.Add(line);
            writing ??= Task.Run(WriteAll);
        }
    }

    /// <summary>Returns when all lines so far are written, or when the disk takes too long.</summary>
    public void Flush()
    {
        Task? last;
        lock (gate) last = writing;
        // If no thread has started the task yet, Wait() runs it right here. Wait(Timeout) would wait for another thread to start it.
        if (last is { Status: TaskStatus.WaitingToRun }) last.Wait();
        else last?.Wait(Timeout);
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
            if (new FileInfo(path) is { Exists: true } existing && existing.Length + bytes.Length > maxBytes)
                File.Move(path, path + ".previous", overwrite: true);
            using var file = new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.ReadWrite);
            // A line that was cut off, as by a full disk, must not spoil the next one.
            const int endOfFile = -1;
            if (file.Length > 0) file.Seek(-1, SeekOrigin.End);
            var lastByte = file.ReadByte();
            if (lastByte is not (endOfFile or '\n')) file.WriteByte((byte)'\n');
            file.Write(bytes);
        }
    }
}
