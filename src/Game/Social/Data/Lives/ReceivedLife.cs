namespace Dornapel.Game.Social.Data;

/// <summary>A life that waits for the player to accept it.</summary>
/// <param name="Time">The time of the gift, in seconds since 1970. It also identifies the gift.</param>
public sealed record ReceivedLife(long Time, string GiverId, string GiverName, HeartHelpSourceChat Source = HeartHelpSourceChat.TEAM_CHAT);
