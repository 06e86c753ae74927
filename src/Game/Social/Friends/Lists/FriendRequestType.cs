namespace Dornapel.Game.Social.Friends;

/// <summary>How the player stands with somebody in a list, and so what his row offers.</summary>
public enum FriendRequestType
{
    Add,

    /// <summary>They are friends.</summary>
    Accept,

    Reject,

    /// <summary>The other has asked.</summary>
    AskToAdd,

    RequestSent,
    InviteFriend,
    Invited,
}
