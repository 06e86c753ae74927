namespace Dornapel.Game.Foundation;

/// <summary>
/// The figures of one feature, from a file in <c>assets/data</c>. <c>./play check</c> checks every type that implements this.
/// </summary>
public interface IFigures
{
    /// <summary>The file's name, as in "daily-bonus.json".</summary>
    static abstract string File { get; }

    /// <summary>Whether the game can do without the file.</summary>
    static virtual bool IsOptional => false;

    /// <summary>Lists what is wrong with the figures: a line for each fault, with its place and how to mend it.</summary>
    IEnumerable<string> Faults();
}
