namespace Dornapel.Platform.Logging;

/// <summary>The log for developers. The program decides where the lines go.</summary>
public sealed class Log(Action<LogLevel, string> write)
{
    /// <summary>A log that writes nothing.</summary>
    public static readonly Log Silent = new((_, _) => { });

    /// <summary>A log that writes only warnings and errors.</summary>
    public static Log OfFaults(Action<string> write) => new((level, line) =>
    {
        if (level >= LogLevel.Warning) write(line);
    });

    public void Write(LogLevel level, string line) => write(level, line);

    public void Debug(string line) => write(LogLevel.Debug, line);

    public void Info(string line) => write(LogLevel.Info, line);

    public void Warn(string line) => write(LogLevel.Warning, line);

    public void Error(string line, Exception? cause = null) =>
        write(LogLevel.Error, cause is null ? line : $"{line}: {cause}");
}
