using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Storage;

/// <summary>The folder of the player's data. Only one program at a time can have it open.</summary>
public sealed class DataFolder : IDisposable
{
    public string Path { get; }

    /// <summary>Messages for the player, such as that data was damaged and how it was recovered.</summary>
    public IReadOnlyList<FolderMessage> Messages => messages;

    /// <summary>Raised for each new message.</summary>
    public event Action<FolderMessage>? MessageAdded;

    private readonly List<FolderMessage> messages = [];
    private readonly Log log;
    private readonly FileStream lockFile;

    /// <param name="folder">Null for the system's usual place.</param>
    public DataFolder(string? folder, Log log)
    {
        this.log = log;
        Path = System.IO.Path.GetFullPath(folder ?? UsualPath());
        try
        {
            Directory.CreateDirectory(Path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw Refusal($"The folder {Path} for the player's data can't be made: {e.Message}", e);
        }
        lockFile = Lock();
    }

    public string PathOf(string name) => System.IO.Path.Combine(Path, name);

    /// <summary>Replaces a file atomically, and keeps its previous version.</summary>
    /// <param name="isSecret">Whether other users of the device must not read it.</param>
    public void Replace(string name, ReadOnlySpan<byte> content, bool isSecret = false)
    {
        var path = PathOf(name);
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (isSecret && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var file = new FileStream(path + ".new", options))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        if (File.Exists(path)) File.Move(path, path + ".previous", overwrite: true);
        File.Move(path + ".new", path, overwrite: true);
    }

    /// <summary>
    /// Reads a file, or its previous version if the file is missing or damaged. Returns the default if neither can be read.
    /// </summary>
    public T? Read<T>(string name, Func<byte[], T> parse)
    {
        foreach (var path in (string[])[PathOf(name), PathOf(name) + ".previous"])
        {
            if (!File.Exists(path)) continue;
            try
            {
                return parse(File.ReadAllBytes(path));
            }
            catch (Exception e)
            {
                log.Error($"{path} can't be read", e);
                SetAside(path);
            }
        }
        return default;
    }

    /// <summary>Shows a message to the player, and logs it.</summary>
    public void Tell(FolderMessage message, Exception? cause = null)
    {
        log.Warn(cause is null ? $"{message}" : $"{message} ({cause.Message})");
        messages.Add(message);
        MessageAdded?.Invoke(message);
    }

    /// <summary>Renames a damaged file, so that nothing overwrites it. Returns the new name.</summary>
    internal string SetAside(string path)
    {
        var aside = path + ".damaged";
        for (var i = 2; File.Exists(aside); i++) aside = $"{path}.damaged{i}";
        File.Move(path, aside);
        return aside;
    }

    public void Dispose() => lockFile.Dispose();

    private FileStream Lock()
    {
        try
        {
            return new FileStream(PathOf("in-use"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException e) when ((e.HResult & 0xffff) is TakenOnWindows or TakenOnLinux or TakenOnMac)
        {
            throw new StorageException(new FolderMessage("The game is already running with the player's data in {0}.", Path), e);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw Refusal($"The player's data in {Path} may not be written: {e.Message}", e);
        }
    }

    // The systems' error codes for a file that another program has locked.
    private const int TakenOnWindows = 32;
    private const int TakenOnLinux = 11;
    private const int TakenOnMac = 35;

    public static string UsualPath()
    {
        try
        {
            var data = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
            if (data == "") throw Refusal("This system names no folder for the player's data.");
            return System.IO.Path.Combine(data, "Dornapel");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw Refusal($"The system's folder for the player's data can't be made: {e.Message}", e);
        }
    }

    private static StorageException Refusal(string reason, Exception? cause = null) =>
        new($"{reason} Name another folder with --data DIR.", cause);
}
