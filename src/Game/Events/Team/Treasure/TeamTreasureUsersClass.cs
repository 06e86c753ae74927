namespace Dornapel.Game.Events.Team;

/// <summary>The record of a team treasure.</summary>
public sealed class TeamTreasureUsersClass : TeamRecord
{
    /// <summary>For each jar, whether the player has opened it.</summary>
    public bool[] claims { get; set; } = [];

    /// <summary>Whether the prize for the player's rank has been paid.</summary>
    public bool IsPlacePaid { get; set; }

    public bool IsClaimed(int jar) => claims.ElementAtOrDefault(jar);
}
