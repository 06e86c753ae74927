namespace Dornapel.Game.Levels;

/// <summary>A level that can't be played. The message has a line for each fault, with the file, the place and how to mend it.</summary>
public sealed class BrokenLevelException(string file, IReadOnlyList<string> faults)
    : FormatException(string.Join('\n', faults.Select(fault => $"{file}: {fault}")))
{
    public IReadOnlyList<string> Faults { get; } = faults;
}
