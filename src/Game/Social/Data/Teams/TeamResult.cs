namespace Dornapel.Game.Social.Data;

/// <summary>The result of a change to a team's members.</summary>
public enum TeamResult
{
    /// <summary>
    /// The cloud could not be reached. If the connection broke during the change, the listeners will report whether the change took effect.
    /// </summary>
    Failed,

    Done,
    NotSignedIn,

    /// <summary>Another change is under way.</summary>
    Busy,

    /// <summary>The team or the player no longer exists, or the player has joined another team.</summary>
    Gone,

    Full,

    /// <summary>The team is private or requires a higher level, or the player doesn't lead it.</summary>
    NotAllowed,
}
