namespace Dornapel.Game.Events.Framework;

/// <summary>Decides whether two players are close enough in level to meet in an event.</summary>
/// <param name="groupSize">The number of levels in a band.</param>
public sealed record Vexo_EventLevelGroup(EventLevelGroupType Kind, int eventUnlockLevel, int groupSize = 100)
{
    /// <param name="wider">The number of levels to add to a band when too few players were found.</param>
    public bool IsInGroup(int playerLevel, int otherLevel, int wider = 0)
    {
        if (Kind == EventLevelGroupType.SAME_LEVEL) return playerLevel == otherLevel;
        var size = groupSize + wider;
        var first = playerLevel / size * size;
        return Math.Max(eventUnlockLevel, first) <= otherLevel && otherLevel < first + size;
    }
}
