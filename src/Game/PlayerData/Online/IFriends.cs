namespace Dornapel.Game.PlayerData;

/// <summary>The questions that other rooms ask about the player's friends.</summary>
public interface IFriends
{
    bool IsUserMyFriend(string id);

    /// <summary>Whether the player has sent a friend request to the user with this id.</summary>
    bool IsSentRequest(string id);

    bool IsHaveRequestFrom(string id);
}
