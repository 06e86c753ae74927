namespace Dornapel.Game.Events.Team;

/// <summary>The record of a team quest, in which the members' points are their stars.</summary>
public sealed class TeamQuestRecord : TeamRecord
{
    public Vexo_TeamQuestPlayerPrefs Quests { get; set; } = new();

    /// <summary>
    /// The quests and chests that have paid the player in this period with another team. They are kept out of <see cref="Quests"/>, which
    /// teammates read: a chest that one member has opened is open to the whole team.
    /// </summary>
    public List<string> PaidBefore { get; set; } = [];
}
