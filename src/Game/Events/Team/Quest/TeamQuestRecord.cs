namespace Dornapel.Game.Events.Team;

/// <summary>The members' points are their stars.</summary>
public sealed class TeamQuestRecord : TeamRecord
{
    public Vexo_TeamQuestPlayerPrefs Quests { get; set; } = new();

    /// <summary>
    /// Quests and chests that have paid the player in this period, with another team. They stand beside the quests, where team mates
    /// don't read them: a chest that a member has opened is open to the whole team.
    /// </summary>
    public List<string> PaidBefore { get; set; } = [];
}
