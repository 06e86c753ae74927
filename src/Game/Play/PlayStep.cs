namespace Dornapel.Game.Play;

/// <summary>The stages of a play, for the screens around the board.</summary>
public enum PlayStep
{
    /// <summary>No screen shows the play yet.</summary>
    None,

    /// <summary>The goals are shown.</summary>
    Goals,

    /// <summary>The view moves over all areas of the board.</summary>
    Tour,

    /// <summary>Something may be offered before the first move.</summary>
    Offers,

    /// <summary>Something new is presented.</summary>
    News,

    /// <summary>The boosters that were chosen before the play appear.</summary>
    Boosters,

    /// <summary>The player can make moves.</summary>
    Playing,

    /// <summary>There are no moves left. More can be bought.</summary>
    OutOfMoves,

    /// <summary>Won. The last items land, and the board comes to rest.</summary>
    GoalsMet,

    /// <summary>The win is celebrated.</summary>
    GoalsComplete,

    /// <summary>Special sweets and remaining moves go off for coins. The player may skip it.</summary>
    Bonus,

    /// <summary>Everything is over and paid.</summary>
    Won,

    /// <summary>The player gave up.</summary>
    Lost,

    /// <summary>The board has no move, and no reshuffle can make one. The play has cost nothing.</summary>
    Stuck,
}
