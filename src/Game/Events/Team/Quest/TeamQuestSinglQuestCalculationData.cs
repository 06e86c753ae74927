using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>The state of a quest, in the team and for the player.</summary>
/// <param name="totalQuestsNumber">The number of members who may take the quest.</param>
public sealed record TeamQuestSinglQuestCalculationData(
    string questID, IReadOnlyList<LBUserDetail> completedQuestByParticipants, IReadOnlyList<LBUserDetail> runningQuestByParticipants,
    int totalQuestsNumber)
{
    public bool IsQuestCompletedByMe { get; init; }

    public bool IsQuestRunningByMe { get; init; }

    /// <summary>Whether the player has had the reward with another team, and now earns only the stars.</summary>
    public bool IsPaidBefore { get; init; }

    public int Taken => completedQuestByParticipants.Count + runningQuestByParticipants.Count;

    public bool CanTakeQuest => Taken < totalQuestsNumber;

    /// <summary>Whether the player has completed the quest, or can't take it because all places are taken.</summary>
    public bool isQuestCompleted => IsQuestCompletedByMe || (!IsQuestRunningByMe && !CanTakeQuest);
}
