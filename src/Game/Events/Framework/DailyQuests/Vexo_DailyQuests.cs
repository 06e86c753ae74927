/*
 * Keeps the day's quests in one stored record and derives the rest from it: activeQuests,
 * CompletedCount and CanExchange are computed anew from Today at each read. SetUpDailyQuest is the
 * usual way in and decides whether the record is cleared, drawn, filled up or just saved again.
 * Exchanges, progress and claims replace entries of the stored list. These paths all end in
 * SaveToPlayerPref, which writes the record and then lets the quests and the listeners of
 * OnQuestUpdate catch up.
 */
using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.Foundation;
using Dornapel.Game.Home;
using Dornapel.Game.PlayerData;
using static Dornapel.Game.Events.Framework.DailyQuestData;

namespace Dornapel.Game.Events.Framework;

/// <summary>Draws three quests for each day and keeps their record. A reward that is not claimed by midnight lapses.</summary>
public sealed class Vexo_DailyQuests : Vexo_IBasicEvent
{
    public const int QuestsADay = 3;

    /// <summary>The record has changed, and is stored.</summary>
    public Signal OnQuestUpdate { get; }

    public IReadOnlyList<Vexo_CollectItemQuest> allQuests { get; }

    /// <summary>Today's, the claimed ones last.</summary>
    public IReadOnlyList<Vexo_CollectItemQuest> activeQuests =>
        [.. Today.Select(stored => QuestOf(stored.id)).OfType<Vexo_CollectItemQuest>()];

    public Zid3_DailyQuest Counters { get; }

    /// <summary>So many rewards wait.</summary>
    public int CompletedCount => activeQuests.Count(quest => quest.taskStatus == QuestStatus.Completed);

    public override bool HasClaimAvailable => CompletedCount > 0;

    /// <summary>There is another quest to draw.</summary>
    public bool CanExchange => Unused(Today).Count > 0;

    public DailyQuestData currentActiveQuestsData => Store.Read<DailyQuestData>(DBKeys.dailyQuestData) ?? new();

    // Each quest tells the inbox of its own reward.
    protected override EventStatus Status => IsOffered ? EventStatus.active : EventStatus.notRunning;

    /// <summary>
    /// A record of another day, or one without a list, counts as no quests. Unclaimed rewards thus
    /// lapse at the change of day even before the old record is overwritten.
    /// </summary>
    private IReadOnlyList<StoredQuest> Today =>
        currentActiveQuestsData is { storedRunningEvents: { } stored } day && Game.Days.IsToday(day.taskDate) ? stored : [];

    private GlobalAnalyticsDataSetter Usage => Events.App.Analytics.Usage;

    private readonly DailyQuestsData data;

    public Vexo_DailyQuests(Vexo_EventsStarterController events, DailyQuestsData data) : base(events, EventKeys.DailyQuests)
    {
        (this.data, OnQuestUpdate, Counters) = (data, new(Game.Log, nameof(OnQuestUpdate)), new(Game, events.App.Life));
        // The quest objects are made once, and activeQuests hands out these same objects at each
        // read. Only the stored entries change from day to day.
        allQuests = [.. data.AllQuests.Select(info => new Vexo_CollectItemQuest(Game, this, info))];
        thisEvent.eventInviteMessage = "Quests/Invite";
        Game.Days.Remember(DBKeys.dailyQuestData);
    }

    public override EventsNames? GetMyName() => EventsNames.collectItemQuest;

    public override void InitializeBasicEvent() => SetUpDailyQuest();

    /// <summary>Goes on with today's quests, or draws them. A stored quest that the designers have taken out is drawn anew.</summary>
    public void SetUpDailyQuest()
    {
        // With three stored ids of which one is no longer in the figures, activeQuests has 2
        // entries against 3, so Filled keeps two and draws one. A duplicate id is caught in the
        // same way by Distinct. An intact set is saved again too, which fills in a start level of
        // 0 and, after a swap of cloud data, marks the claims made elsewhere.
        var (day, today) = (currentActiveQuestsData, Today);
        if (!IsOffered) SaveToPlayerPref(new());
        else if (today.Count == 0) CreateDailyTaskAgain();
        else if (activeQuests.Distinct().Count() < today.Count) SaveDrawn(Filled(today));
        else SaveToPlayerPref(day with
        {
            taskStartLevel = day.taskStartLevel == 0 ? Game.MyDB.CurrentLevel : day.taskStartLevel,
            storedRunningEvents = Game.CloudSave.Swap.HasSwapped ? AdjustDailyTaskInCard(today.Select(WithClaimsElsewhere)) : [.. today],
        });
    }

    /// <summary>Puts another quest in the place of one of today's.</summary>
    public void RefreshQuest(Vexo_CollectItemQuest quest)
    {
        // This list still contains the quest that is to go, so Draw can't return the same one.
        var today = Today;
        // CanExchange ensures that Draw has at least one quest to pick from. Without one, the old
        // quest stays.
        if (Find(quest.taskInfo.TaskId) is not { } old || !CanExchange) return;
        Game.SPrefs.InOneWrite(() => SaveDrawn([.. today.Select(stored => stored == old ? Draw(today) : stored)]));
    }

    /// <summary>For testers: the quest begins again.</summary>
    public void ResetTaskData(QuestID id) => Change(id, _ => new(id), $"Reset current task {id} Reward");

    /// <summary>Another three, as at the start of a day. What was counted before is not theirs.</summary>
    public void CreateDailyTaskAgain() => Game.SPrefs.InOneWrite(() =>
    {
        Counters.Clear();
        // Starting from an empty list, quests of the previous draw can come up again, unless they
        // have been claimed today.
        SaveDrawn(Filled([]));
        Usage.SaveAnalyticsData(usage => usage.DailyQuest_CountData.AddCountToEventData("Start_Count"));
    });

    public void UpdateIntoCurrentTask(QuestID id, int amount) =>
        Change(id, stored => stored with { collectedAmount = amount }, $"Update in current task {id}, new amount {amount}");

    /// <summary>
    /// Null if the quest isn't one of today's, which includes every quest of an outdated record.
    /// Change and RefreshQuest then do nothing.
    /// </summary>
    internal StoredQuest? Find(QuestID id) => Today.Cast<StoredQuest?>().FirstOrDefault(stored => stored?.id == id);

    internal bool IsSummed(QuestID id) => !data.TaskToNotSumAndAdd.Contains(id);

    internal void ClaimedTaskReward(QuestID id) => Game.SPrefs.InOneWrite(() =>
    {
        Game.PaidDeeds.Name(DeedOf(id));
        Change(id, stored => stored with { rewardCollected = true }, $"Claimed current task {id} Reward");
        EventRewardCollect(QuestOf(id)!.taskInfo.TaskRewards);
        // A start level of 0 means that none is known, so neither figure is recorded. A quest
        // claimed at level 47 in a set that began at level 40 is recorded with 7.
        if (currentActiveQuestsData.taskStartLevel is not 0 and var start) Usage.SaveAnalyticsData(usage =>
        {
            usage.DailyQuest_LevelAnalyticsData.AddLevelToEventData($"{id}_Quest", Game.MyDB.CurrentLevel - start, canReplace: true);
            // Today is read after Change has marked this quest, so the claim that completes the
            // set is the one that adds End_Count.
            if (Today.All(stored => stored.rewardCollected)) usage.DailyQuest_CountData.AddCountToEventData("End_Count");
        });
    });

    /// <summary>
    /// Leaves the quest's stored entry alone, so testers can repeat it. The usage figures do count
    /// the rewards.
    /// </summary>
    internal Granted GrantForTest(Vexo_CollectItemQuest quest)
    {
        EventRewardCollect(quest.taskInfo.TaskRewards);
        return Game.Rewards.Grant(quest.taskInfo.TaskRewards);
    }

    internal void Tell()
    {
        // Covers all quests rather than only today's, so that one that has just left the draw is
        // updated too. This comes before the signal, so that listeners find the quests in step
        // with the record.
        foreach (var quest in allQuests) quest.FollowRecord(Events.App.Life);
        OnQuestUpdate.Raise();
    }

    private void EventRewardCollect(RewardList rewards) =>
        Usage.SaveAnalyticsData(usage => usage.DailyQuest_Rewards_Collected.AddRewardsToRewardsCountData(rewards));

    /// <summary>
    /// Null for an id that the figures don't list. activeQuests leaves such an entry out, and
    /// Filled drops it.
    /// </summary>
    private Vexo_CollectItemQuest? QuestOf(QuestID id) => allQuests.FirstOrDefault(quest => quest.taskInfo.TaskId == id);

    private string DeedOf(QuestID id) => PaidDeeds.Of(Game.PaidDeeds.OfDay(DBKeys.dailyQuestData, Game.Days.Now), $"{id}");

    /// <summary>Two devices may each have claimed another quest of the day, and the record is only one's.</summary>
    private StoredQuest WithClaimsElsewhere(StoredQuest stored) =>
        stored.rewardCollected || !Game.PaidDeeds.IsDone(DeedOf(stored.id)) ? stored : stored with { rewardCollected = true };

    /// <summary>
    /// A quest claimed today stays out even after an exchange or a new draw, so that its reward
    /// can't be earned twice in a day.
    /// </summary>
    private List<QuestID> Unused(IEnumerable<StoredQuest> used) =>
        [.. data.AllQuests.Where(CanBeMet).Select(info => info.TaskId).Where(id => !Game.PaidDeeds.IsDone(DeedOf(id))).Except(used.Select(stored => stored.id))];

    /// <summary>
    /// Asked only when quests are drawn: one that is already in the record stays there, even if the
    /// player signs out. An area quest that requires 3 tasks isn't drawn while only 2 remain, but
    /// it is allowed when the number of remaining tasks is unknown.
    /// </summary>
    private bool CanBeMet(Vexo_QuestScriptable info) => Game.MyDB.CurrentLevel >= info.FromLevel && info.TaskId switch
    {
        QuestID.sentHelp or QuestID.requestHelp => Game.GameUtilities.IsLoggedIn,
        QuestID.completeAreaTask => Events.App.Find<RoomsFeature>()?.Areas.TaskManager.RemainingTasks is not { } left
            || left >= info.RequiredAmount,
        _ => true,
    };

    /// <summary>
    /// Needs at least one unused quest, which both callers check beforehand.
    /// </summary>
    private StoredQuest Draw(IEnumerable<StoredQuest> used)
    {
        var id = Game.DiceFor("daily quests").Pick(Unused(used));
        // Only the fifth win of a run counts, so a run that is longer already would never meet it.
        if (id == QuestID.completeLevelsWithoutFail) Counters.levelWinInSequnce = 0;
        return new(id);
    }

    private List<StoredQuest> Filled(IEnumerable<StoredQuest> some)
    {
        // Kept quests retain their progress. Each drawn quest joins the list before the next draw,
        // so none repeats. If too few quests can be met, the set stays shorter than three, and
        // SetUpDailyQuest doesn't top it up later while its quests are still in the figures.
        List<StoredQuest> all = [.. some.Where(stored => QuestOf(stored.id) is not null).DistinctBy(stored => stored.id)];
        while (all.Count < QuestsADay && Unused(all).Count > 0) all.Add(Draw(all));
        return all;
    }

    /// <summary>
    /// Date and start level begin anew even when a single quest is exchanged, so the levels
    /// recorded at a claim then count from the exchange for the kept quests as well.
    /// </summary>
    private void SaveDrawn(IEnumerable<StoredQuest> drawn) => SaveToPlayerPref(new()
    {
        storedRunningEvents = AdjustDailyTaskInCard(drawn),
        taskDate = Timers.Text(Game.Days.Now),
        taskStartLevel = Game.MyDB.CurrentLevel,
    });

    private void Change(QuestID id, Func<StoredQuest, StoredQuest> change, string note)
    {
        if (Find(id) is not { } old) return;
        Game.Log.Debug(note);
        var changed = AdjustDailyTaskInCard(Today.Select(one => one == old ? change(one) : one));
        // Only the list is replaced. The date and the start level stay, so progress or a claim
        // doesn't carry the set into another day.
        SaveToPlayerPref(currentActiveQuestsData with { storedRunningEvents = changed });
    }

    /// <summary>
    /// False sorts before true and OrderBy is stable: claimed A, open B, open C becomes B, C, A,
    /// with the open quests in their former order.
    /// </summary>
    private static List<StoredQuest> AdjustDailyTaskInCard(IEnumerable<StoredQuest> quests) =>
        [.. quests.OrderBy(stored => stored.rewardCollected)];

    private void SaveToPlayerPref(DailyQuestData day)
    {
        Store.Write(DBKeys.dailyQuestData, day);
        // Handed over instead of called, so that listeners hear of the change only once it is
        // stored, even when the save is one step of a larger InOneWrite.
        Game.SPrefs.AfterWrite(Tell);
    }
}
