namespace Dornapel.Game.Social.Friends;

/// <param name="requestDateTime">In seconds since 1970.</param>
public sealed record GameFriendRequest(string sentFromUser = "", string sentToUser = "", long requestDateTime = 0);
