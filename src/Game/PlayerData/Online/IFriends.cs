namespace Dornapel.Game.PlayerData;

/// <summary>What other rooms need to know of the player's friends.</summary>
public interface IFriends
{
    bool IsUserMyFriend(string id);

    /// <summary>The player has asked that one to be his friend.</summary>
    bool IsSentRequest(string id);

    bool IsHaveRequestFrom(string id);
}
