namespace Dornapel.Game.Events.Team;

/// <summary>One hunt for the treasure.</summary>
public sealed class TeamTreasureUsersClass : TeamRecord
{
    /// <summary>For each jar, whether the player has opened it.</summary>
    public bool[] claims { get; set; } = [];

    /// <summary>The prize for the player's place is taken.</summary>
    public bool IsPlacePaid { get; set; }

    public bool IsClaimed(int box) => claims.ElementAtOrDefault(box);
}
