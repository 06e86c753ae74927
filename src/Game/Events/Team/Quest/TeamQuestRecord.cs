namespace Dornapel.Game.Events.Team;

/// <summary>The record of a team quest, in which the members' points are their stars.</summary>
public sealed class TeamQuestRecord : TeamRecord
{
    public Vexo_TeamQuestPlayerPrefs Quests { get; set; } = new();

    /// <summary>
    /// The quests and chests of this period that the player was paid for in an earlier team. They aren't copied to
    /// <see cref="Quests"/>, because a chest that is listed there opens for the whole team.
    /// </summary>
    public List<string> PaidBefore { get; set; } = [];
}
