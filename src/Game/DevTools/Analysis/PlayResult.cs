namespace Dornapel.Game.DevTools.Analysis;

public enum PlayResult
{
    Won,
    Lost,

    /// <summary>The board never came to rest, or gave no move any more.</summary>
    Stuck,

    /// <summary>A fault in the game ended it.</summary>
    Broken,
}
