/*
 * Sorts a team's members by whether they have completed or are running a given quest. The
 * participants are gathered once, at construction, and GetQuestCalculationDataOf filters that list
 * anew for each quest.
 */
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>A snapshot of the quests that the members have taken. Records of another period or another team are ignored.</summary>
public sealed class TeamQuestEventCalculationData(Vexo_TeamQuestData data, TeamQuestRecord record, SocialData social)
{
    public int totalStarsCollected => record.GetTeamScore();

    /// <summary>
    /// Members without matching quests stay in the list with null, and UsersWith skips them.
    /// </summary>
    private readonly List<(LBUserDetail User, Vexo_TeamQuestPlayerPrefs? Prefs)> eventAllParticipants =
        [.. record.eventGrpUsers.Select(row => row.UserIn(social)).Select(user => (user, QuestsOf(user, record)))];

    public TeamQuestSinglQuestCalculationData GetQuestCalculationDataOf(Vexo_TeamSingleQuestData quest)
    {
        var id = data.GetQuestIDOf(quest);
        return new(id, UsersWith(IsQuestCompletedBy), UsersWith(IsQuestRunningBy), quest.TotalNumberOfTasks)
        {
            IsQuestCompletedByMe = IsQuestCompletedBy(record.Quests),
            IsQuestRunningByMe = IsQuestRunningBy(record.Quests),
            IsPaidBefore = quest.QuestReward.Count > 0 && record.PaidBefore.Contains(id),
        };

        bool IsQuestCompletedBy(Vexo_TeamQuestPlayerPrefs prefs) => prefs.myDoneTasks.Contains(id);

        // A completed quest can still be the active one. Excluding it here keeps a member from
        // filling two places in Taken.
        bool IsQuestRunningBy(Vexo_TeamQuestPlayerPrefs prefs) => prefs.myActiveTask == id && !IsQuestCompletedBy(prefs);
    }

    /// <summary>
    /// The player's own quests come from the record, which can be ahead of the published text that
    /// teammates are read from.
    /// </summary>
    private static Vexo_TeamQuestPlayerPrefs? QuestsOf(LBUserDetail user, TeamQuestRecord record) => user.ID == record.CurrentUserID
        ? record.Quests
        : Vexo_TeamQuestPlayerPrefs.Of(user, record.Quests.EventStartDate, record.TeamId);

    private List<LBUserDetail> UsersWith(Func<Vexo_TeamQuestPlayerPrefs, bool> has) =>
        [.. eventAllParticipants.Where(member => member.Prefs is not null && has(member.Prefs)).Select(member => member.User)];
}
