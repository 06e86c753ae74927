namespace Dornapel.Game.Social.Data;

/// <summary>How a change of a team's members has ended. Unless it is done, nothing has changed.</summary>
public enum TeamResult
{
    /// <summary>The cloud was out of reach. If it was lost on the way, the listeners will tell what has become of it.</summary>
    Failed,

    Done,
    NotSignedIn,

    /// <summary>Another change is under way.</summary>
    Busy,

    /// <summary>The team or the player is no longer there, or he is in another team by now.</summary>
    Gone,

    Full,

    /// <summary>The team is private or asks for a higher level, or the player does not lead it.</summary>
    NotAllowed,
}
