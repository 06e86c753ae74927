namespace Dornapel.Game.Social.Friends;

/// <param name="friendshipUniqueID">The id of the document that holds the chat with this friend.</param>
public sealed record GameFriend(string userID = "", string friendshipUniqueID = "");
