namespace Dornapel.Game.Foundation;

/// <summary>
/// The figures of one feature, as they stand in a file of <c>assets/data</c>. <c>./play check</c> finds every such type by itself.
/// </summary>
public interface IFigures
{
    /// <summary>The file's name, as in "daily-bonus.json".</summary>
    static abstract string File { get; }

    /// <summary>The game comes without the file.</summary>
    static virtual bool IsOptional => false;

    /// <summary>What makes no sense in them: a line each, with the place and the way out.</summary>
    IEnumerable<string> Faults();
}
