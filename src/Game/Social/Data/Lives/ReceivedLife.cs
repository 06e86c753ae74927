namespace Dornapel.Game.Social.Data;

/// <summary>A life that waits to be accepted.</summary>
/// <param name="Time">Seconds since 1970; it says which gift this is.</param>
public sealed record ReceivedLife(long Time, string GiverId, string GiverName, HeartHelpSourceChat Source = HeartHelpSourceChat.TEAM_CHAT);
