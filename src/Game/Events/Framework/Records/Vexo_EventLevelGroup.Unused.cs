namespace Dornapel.Game.Events.Framework;

/// <summary>Which players are near enough in level to meet in an event.</summary>
/// <param name="groupSize">So many levels form a band.</param>
public sealed record Vexo_EventLevelGroup(EventLevelGroupType Kind, int eventUnlockLevel, int groupSize = 100)
{
    /// <param name="wider">Makes the bands so much larger, where too few players were found.</param>
    public bool IsInGroup(int playerLevel, int otherLevel, int wider = 0)
    {
        if (Kind == EventLevelGroupType.SAME_LEVEL) return playerLevel == otherLevel;
        var size = groupSize + wider;
        var first = playerLevel / size * size;
        return Math.Max(eventUnlockLevel, first) <= otherLevel && otherLevel < first + size;
    }
}
