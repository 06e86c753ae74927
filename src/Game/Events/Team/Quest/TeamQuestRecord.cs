namespace Dornapel.Game.Events.Team;

/// <summary>The members' points are their stars.</summary>
public sealed class TeamQuestRecord : TeamRecord
{
    public Vexo_TeamQuestPlayerPrefs Quests { get; set; } = new();
}
