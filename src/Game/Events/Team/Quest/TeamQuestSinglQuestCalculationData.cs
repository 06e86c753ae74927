using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>How one quest stands in the team, and for the player.</summary>
public sealed record TeamQuestSinglQuestCalculationData(
    string questID, IReadOnlyList<LBUserDetail> completedQuestByParticipants, IReadOnlyList<LBUserDetail> runningQuestByParticipants,
    int totalQuestsNumber)
{
    public bool IsQuestCompletedByMe { get; init; }

    public bool IsQuestRunningByMe { get; init; }

    /// <summary>The player has had its reward with another team, and earns only its stars.</summary>
    public bool IsPaidBefore { get; init; }

    public int Taken => completedQuestByParticipants.Count + runningQuestByParticipants.Count;

    public bool CanTakeQuest => Taken < totalQuestsNumber;

    /// <summary>Done by the player, or without a place for him.</summary>
    public bool isQuestCompleted => IsQuestCompletedByMe || (!IsQuestRunningByMe && !CanTakeQuest);
}
