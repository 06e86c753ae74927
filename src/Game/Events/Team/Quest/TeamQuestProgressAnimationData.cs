namespace Dornapel.Game.Events.Team;

/// <summary>What the player's quest has gained since he last looked at it.</summary>
public sealed record TeamQuestProgressAnimationData(string taskID, int previousScoreValue, int totalAddedProgress, bool isTaskCompleted);
