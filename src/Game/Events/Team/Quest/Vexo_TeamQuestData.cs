/*
 * Holds the figures of the quests and chests, and translates between entries and their ids. An id
 * is built from the entry's position, and a lookup builds the ids again until one matches. Moving
 * or inserting entries therefore changes what the ids in stored records refer to.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>The quests and chests. Their ids contain their positions in the lists, and are stored in players' records.</summary>
public sealed record Vexo_TeamQuestData(
    int TeamMemberRequired, IReadOnlyList<Vexo_TeamQuestCheckPointRewardData> TeamQuestCheckPointRewardDatas,
    IReadOnlyList<Vexo_TeamSingleQuestData> TeamSingleQuestDatas) : IFigures
{
    public static string File => "team-quest.json";

    /// <summary>
    /// The first quest is TeamQuest_1. Entries are matched by reference, so an equal copy gets
    /// TeamQuest_0, which belongs to no quest in the list.
    /// </summary>
    public string GetQuestIDOf(Vexo_TeamSingleQuestData quest) => $"TeamQuest_{NumberOf(quest, TeamSingleQuestDatas)}";

    /// <summary>
    /// The different prefix keeps chest ids apart from quest ids, so RewardOf can try one list
    /// after the other.
    /// </summary>
    public string GetChestRewardIDOf(Vexo_TeamQuestCheckPointRewardData chest) =>
        $"TeamQuest_Chest_{NumberOf(chest, TeamQuestCheckPointRewardDatas)}";

    public Vexo_TeamSingleQuestData? GetQuestOf(string id) => TeamSingleQuestDatas.FirstOrDefault(quest => GetQuestIDOf(quest) == id);

    /// <summary>Returns a member's reward for the quest or chest with this id.</summary>
    public RewardList RewardOf(string id) => GetQuestOf(id)?.QuestReward
        ?? TeamQuestCheckPointRewardDatas.FirstOrDefault(chest => GetChestRewardIDOf(chest) == id)?.DividedRewardsOfChest ?? [];

    /// <summary>
    /// Goes through the quests and not through the done ids, so an id that is listed twice counts
    /// once and an unknown one adds nothing.
    /// </summary>
    public int GetTotalStarsEarnedBy(Vexo_TeamQuestPlayerPrefs prefs) =>
        TeamSingleQuestDatas.Where(quest => prefs.myDoneTasks.Contains(GetQuestIDOf(quest))).Sum(quest => quest.StarRewardOfQuest);

    public IEnumerable<string> Faults() =>
    [
        .. Check.Within(TeamMemberRequired, 1, APIHandler.MaxPlayersCountForTeam, "teamMemberRequired"),
        .. Check.Each(TeamSingleQuestDatas, "teamSingleQuestDatas", (quest, at) => quest.Faults(at)),
        .. Check.Each(TeamQuestCheckPointRewardDatas, "the chests", ChestFaults, min: 2),
        .. TeamShares.OrderFaults(
            TeamQuestCheckPointRewardDatas.Where(chest => chest is not null).Select(chest => (chest.GoalToReach, chest.TargetFillAmount)),
            "the chests"),
    ];

    /// <summary>
    /// Checks against the same number of parts that DividedRewardsOfChest divides by.
    /// </summary>
    private static IEnumerable<string> ChestFaults(Vexo_TeamQuestCheckPointRewardData chest, string at) =>
        chest.RewardsOfChest.ShareFaults(Vexo_TeamQuestCheckPointRewardData.Parts, at);

    /// <summary>Returns the position of an entry in a list, from 1.</summary>
    private static int NumberOf<T>(T entry, IEnumerable<T> list) where T : class =>
        list.Index().Where(other => ReferenceEquals(other.Item, entry)).Select(other => other.Index + 1).FirstOrDefault();
}
