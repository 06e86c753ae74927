namespace Dornapel.Game.Play;

/// <summary>How far a play is, for the screens around the board.</summary>
public enum PlayStep
{
    /// <summary>Nobody looks yet.</summary>
    None,

    /// <summary>The goals are shown.</summary>
    Goals,

    /// <summary>The view passes over all areas of the board.</summary>
    Tour,

    /// <summary>Time to offer something before the first move.</summary>
    Offers,

    /// <summary>Something new is presented.</summary>
    News,

    /// <summary>Boosters chosen before the play come.</summary>
    Boosters,

    /// <summary>The board is the player's.</summary>
    Playing,

    /// <summary>No move is left: more can be bought.</summary>
    OutOfMoves,

    /// <summary>Won: the last things land, and the board comes to rest.</summary>
    GoalsMet,

    /// <summary>The win is celebrated.</summary>
    GoalsComplete,

    /// <summary>Special sweets and left-over moves go off for coins. The player may skip it.</summary>
    Bonus,

    /// <summary>Everything is over and paid.</summary>
    Won,

    /// <summary>The player gave up.</summary>
    Lost,

    /// <summary>No move is left, and no reshuffle could make one. The play has cost nothing.</summary>
    Stuck,
}
