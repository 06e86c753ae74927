namespace Dornapel.Game.Levels;

/// <summary>A level that can't be played. The message holds a line for each fault, with the file, the place and the way out.</summary>
public sealed class BrokenLevelException(string file, IReadOnlyList<string> faults)
    : FormatException(string.Join('\n', faults.Select(fault => $"{file}: {fault}")))
{
    public IReadOnlyList<string> Faults { get; } = faults;
}
