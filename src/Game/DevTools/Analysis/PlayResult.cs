namespace Dornapel.Game.DevTools.Analysis;

public enum PlayResult
{
    Won,
    Lost,

    /// <summary>The board never came to rest, or offered no more moves.</summary>
    Stuck,

    /// <summary>An error in the game ended the play.</summary>
    Broken,
}
