namespace Dornapel.Platform.Logging;

/// <summary>Where programs speak to whoever has started them.</summary>
public static class Terminal
{
    /// <summary>A file or another program in the terminal's place gets UTF-8 on every system, also from Windows.</summary>
    public static void SpeakUtf8()
    {
        if (Console.IsOutputRedirected) Console.SetOut(new StreamWriter(Console.OpenStandardOutput()) { AutoFlush = true });
        if (Console.IsErrorRedirected) Console.SetError(new StreamWriter(Console.OpenStandardError()) { AutoFlush = true });
    }

    /// <summary>Says what is no part of the result. Whoever has closed the terminal misses it, and the program goes on.</summary>
    public static void Remark(string line)
    {
        try
        {
            Console.Error.WriteLine(line);
        }
        catch (IOException)
        {
            // Nobody is there.
        }
    }
}
