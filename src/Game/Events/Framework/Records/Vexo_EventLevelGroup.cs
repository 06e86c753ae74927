namespace Dornapel.Game.Events.Framework;

/// <summary>Which players are near enough in level to meet in an event.</summary>
/// <param name="groupSize">So many levels form a band; with 1, only players of the same level meet.</param>
public sealed record Vexo_EventLevelGroup(int eventUnlockLevel, int groupSize = 100)
{
    /// <param name="wider">Makes the bands so much larger, where too few players were found.</param>
    public bool IsInGroup(int playerLevel, int otherLevel, int wider = 0)
    {
        var size = groupSize + wider;
        var first = playerLevel / size * size;
        return Math.Max(eventUnlockLevel, first) <= otherLevel && otherLevel < first + size;
    }
}
