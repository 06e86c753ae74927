namespace Dornapel.Game.Events.Framework;

/// <summary>Whether an event matches players of the same level, or of the same band of levels.</summary>
public enum EventLevelGroupType { SAME_LEVEL, IN_GROUP_OF_NUMBER }
