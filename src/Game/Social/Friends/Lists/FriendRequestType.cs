namespace Dornapel.Game.Social.Friends;

/// <summary>How another player is related to the player. It decides what their row in a list offers.</summary>
public enum FriendRequestType
{
    Add,

    /// <summary>The two players are friends.</summary>
    Accept,

    /// <summary>Unused.</summary>
    Reject,

    /// <summary>The other player has sent a request.</summary>
    AskToAdd,

    RequestSent,
    InviteFriend,
    Invited,
}
