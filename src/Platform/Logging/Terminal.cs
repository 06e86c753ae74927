namespace Dornapel.Platform.Logging;

/// <summary>The terminal in which a program was started.</summary>
public static class Terminal
{
    /// <summary>Makes the output UTF-8 when it goes to a file or another program, on Windows too.</summary>
    public static void SpeakUtf8()
    {
        if (Console.IsOutputRedirected) Console.SetOut(new StreamWriter(Console.OpenStandardOutput()) { AutoFlush = true });
        if (Console.IsErrorRedirected) Console.SetError(new StreamWriter(Console.OpenStandardError()) { AutoFlush = true });
    }

    /// <summary>Prints a message that isn't part of the result. If the terminal has been closed, the message is dropped.</summary>
    public static void Remark(string line)
    {
        try
        {
            Console.Error.WriteLine(line);
        }
        catch (IOException)
        {
            // The terminal has been closed.
        }
    }
}
