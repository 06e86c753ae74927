namespace Dornapel.Game.Events.Framework;

/// <summary>Whether players meet those of their very level, or those of their band of levels.</summary>
public enum EventLevelGroupType { SAME_LEVEL, IN_GROUP_OF_NUMBER }
