namespace Dornapel.Game.PlayerData;

/// <summary>The questions that other rooms ask about the player's friends.</summary>
public interface IFriends
{
    bool IsUserMyFriend(string id);

    /// <summary>Whether the player has sent this player a friend request.</summary>
    bool IsSentRequest(string id);

    bool IsHaveRequestFrom(string id);
}
