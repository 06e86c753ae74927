namespace Dornapel.Game.Events.Team;

/// <summary>The progress of the player's quest since they last looked at it.</summary>
public sealed record TeamQuestProgressAnimationData(string taskID, int previousScoreValue, int totalAddedProgress, bool isTaskCompleted);
