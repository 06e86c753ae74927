using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.Home;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using static Dornapel.Game.Events.DailyQuests.DailyQuestData;

namespace Dornapel.Game.Events.DailyQuests;

/// <summary>Draws three quests for each day and stores their progress. Rewards expire at midnight.</summary>
public sealed class Vexo_DailyQuests : Vexo_IBasicEvent
{
    public const int QuestsPerDay = 3;

    /// <summary>Stores the progress by day and quest, so that it can be merged when two devices have drawn different quests.</summary>
    private const string CountsKey = "dailyQuestCounts";

    /// <summary>Raised when a changed record has been stored.</summary>
    public Signal OnQuestUpdate { get; }

    public IReadOnlyList<Vexo_CollectItemQuest> allQuests { get; }

    /// <summary>
    /// Today's quests, the claimed ones last. If two devices have completed more than three, each further quest appears when another is
    /// claimed.
    /// </summary>
    public IReadOnlyList<Vexo_CollectItemQuest> activeQuests =>
        [.. Today.Select(stored => QuestOf(stored.id)).OfType<Vexo_CollectItemQuest>().Take(QuestsPerDay)];

    public Zid3_DailyQuest Counters { get; }

    /// <summary>The number of rewards to claim.</summary>
    public int CompletedCount => activeQuests.Count(quest => quest.taskStatus == QuestStatus.Completed);

    /// <summary>The end of the day, because each day has its own quests.</summary>
    public override EndTime EndsAt => IsOffered ? Game.Days.Tomorrow : EndTime.NotRunning;

    public override bool HasClaimAvailable => CompletedCount > 0;

    /// <summary>Whether there is another quest to draw and an advertisement to watch for it.</summary>
    public bool CanExchange => Events.App.Ui.Ads.IsServed && Undrawn(Today).Count > 0;

    public DailyQuestData currentActiveQuestsData => Store.Read<DailyQuestData>(DBKeys.dailyQuestData) ?? new();

    // Never says that a reward can be claimed, because each quest reports its own reward to the inbox.
    protected override EventStatus Status => IsOffered ? EventStatus.active : EventStatus.notRunning;

    private IReadOnlyList<StoredQuest> Today =>
        currentActiveQuestsData is { storedRunningEvents: { } stored } day && Game.Days.IsToday(day.taskDate) ? stored : [];

    private GlobalAnalyticsDataSetter Usage => Events.App.Analytics.Usage;

    /// <summary>The winning streak that losing this level would end. 0 unless one of today's quests counts it.</summary>
    public int WinsAtStake =>
        activeQuests.Any(quest => quest is { taskStatus: QuestStatus.Active, taskInfo.TaskId: QuestID.completeLevelsWithoutFail })
            ? Counters.ValidWinStreak : 0;

    private readonly DailyQuestsData data;

    public Vexo_DailyQuests(Vexo_EventsStarterController events, DailyQuestsData data) : base(events, EventKeys.DailyQuests)
    {
        this.data = data;
        OnQuestUpdate = new(Game.Log, nameof(OnQuestUpdate));
        Counters = new(Game, events.App.Life);
        allQuests = [.. data.AllQuests.Select(info => new Vexo_CollectItemQuest(Game, this, info))];
        thisEvent.eventInviteMessage = "Quests/Invite";
        Game.CloudSave.UserData.Follow(CountsKey, texts: [CountsKey], way: JoinWay.Grows);
        Game.Days.Remember(DBKeys.dailyQuestData);
    }

    public override EventsNames? GetMyName() => EventsNames.collectItemQuest;

    public override void InitializeBasicEvent() => SetUpDailyQuest();

    /// <summary>Restores today's quests, or draws new ones. A stored quest that no longer exists is replaced.</summary>
    public void SetUpDailyQuest()
    {
        var day = currentActiveQuestsData;
        var today = Game.CloudSave.Swap.HasSwapped ? MergedWithOtherDevices(Today) : Today;
        if (!IsOffered) SaveToPlayerPref(new());
        else if (today.Count == 0) CreateDailyTaskAgain();
        // The stored quests may be from an earlier day, while today's come from another device.
        else if (!Game.Days.IsToday(day.taskDate) || KnownQuests(today).Count() < today.Count) SaveDrawn(FillUp(today));
        else SaveToPlayerPref(day with
        {
            taskStartLevel = day.taskStartLevel == 0 ? Game.MyDB.CurrentLevel : day.taskStartLevel,
            storedRunningEvents = [.. today],
        });

        // Only the fifth win in a row counts. If another device drew the quest, this device's streak may already be past that win.
        if (WinsAtStake >= Zid3_DailyQuest.StreakLength) Counters.levelWinInSequnce = 0;
    }

    /// <summary>Replaces one of today's quests.</summary>
    public void RefreshQuest(Vexo_CollectItemQuest quest)
    {
        var today = Today;
        if (Find(quest.taskInfo.TaskId) is not { } old || !CanExchange) return;
        Game.SPrefs.InOneWrite(() =>
        {
            var drawn = Draw(today);
            SaveDrawn(today.Select(stored => stored == old ? drawn : stored));
        });
    }

    /// <summary>Replaces the quests for which too few levels are left.</summary>
    public void ReplaceQuestsOutOfReach()
    {
        if (!Today.Any(IsOutOfReach)) return;
        Game.SPrefs.InOneWrite(() => SaveDrawn(FillUp(Today.Where(stored => !IsOutOfReach(stored)))));
    }

    /// <summary>Resets a quest for testers.</summary>
    public void ResetTaskData(QuestID id) => Change(id, _ => new(id), $"Reset current task {id} Reward");

    /// <summary>Draws three new quests, as at the start of a day. Earlier progress doesn't count for them.</summary>
    public void CreateDailyTaskAgain() => Game.SPrefs.InOneWrite(() =>
    {
        Counters.Clear();
        SaveDrawn(FillUp([]));
        Usage.SaveAnalyticsData(usage => usage.DailyQuest_CountData.AddCountToEventData("Start_Count"));
    });

    /// <summary>Stores the new progress of a quest.</summary>
    public void UpdateIntoCurrentTask(QuestID id, int amount) =>
        Change(id, stored => stored with { collectedAmount = amount }, $"Update in current task {id}, new amount {amount}");

    internal StoredQuest? Find(QuestID id) => Today.Cast<StoredQuest?>().FirstOrDefault(stored => stored?.id == id);

    /// <summary>Whether the amounts reported to a quest are summed. If not, each replaces the one before.</summary>
    internal bool IsSummed(QuestID id) => !data.TaskToNotSumAndAdd.Contains(id);

    /// <summary>Marks the reward as claimed, and counts it in the statistics. The caller grants it.</summary>
    internal void ClaimedTaskReward(QuestID id) => Game.SPrefs.InOneWrite(() =>
    {
        Game.PaidDeeds.SetDeed(DeedOf(id));
        Change(id, stored => stored with { rewardCollected = true }, $"Claimed current task {id} Reward");
        EventRewardCollect(QuestOf(id)!.taskInfo.TaskRewards);

        var startLevel = currentActiveQuestsData.taskStartLevel;
        if (startLevel == 0) return;
        Usage.SaveAnalyticsData(usage =>
        {
            usage.DailyQuest_LevelAnalyticsData.AddLevelToEventData($"{id}_Quest", Game.MyDB.CurrentLevel - startLevel, canReplace: true);
            if (Today.All(stored => stored.rewardCollected)) usage.DailyQuest_CountData.AddCountToEventData("End_Count");
        });
    });

    /// <summary>Counts the quest's reward in the statistics, and grants it even if the quest isn't completed.</summary>
    internal Granted GrantForTest(Vexo_CollectItemQuest quest)
    {
        EventRewardCollect(quest.taskInfo.TaskRewards);
        return Game.Rewards.Grant(quest.taskInfo.TaskRewards);
    }

    /// <summary>Tells the quests and everyone who listens that a changed record has been stored.</summary>
    internal void ReportUpdate()
    {
        foreach (var quest in allQuests) quest.FollowRecord(Events.App.Life);
        OnQuestUpdate.Raise();
    }

    /// <summary>Counts rewards in the statistics. It doesn't grant them.</summary>
    private void EventRewardCollect(RewardList rewards) =>
        Usage.SaveAnalyticsData(usage => usage.DailyQuest_Rewards_Collected.AddRewardsToRewardsCountData(rewards));

    private Vexo_CollectItemQuest? QuestOf(QuestID id) => allQuests.FirstOrDefault(quest => quest.taskInfo.TaskId == id);

    private string DeedOf(QuestID id) => PaidDeeds.Of(PaidDeeds.OfDay(DBKeys.dailyQuestData, Game.Days.Now), $"{id}");

    /// <summary>
    /// Merges the quests of two devices, which may have drawn, completed and claimed different ones today. All completed quests stay, and
    /// the remaining places go to those with the most progress.
    /// </summary>
    private List<StoredQuest> MergedWithOtherDevices(IReadOnlyList<StoredQuest> today)
    {
        var days = Store.Read<Dictionary<int, Dictionary<QuestID, int>>>(CountsKey) ?? [];
        var counts = days.GetValueOrDefault(Game.Days.Today.DayNumber) ?? [];
        var others = counts.Keys
            .Where(id => QuestOf(id) is not null && !Game.PaidDeeds.IsDone(DeedOf(id)))
            .Select(id => new StoredQuest(id));
        List<StoredQuest> all = [.. today.UnionBy(others, stored => stored.id).Select(stored => stored with
        {
            collectedAmount = Math.Max(stored.collectedAmount, counts.GetValueOrDefault(stored.id)),
            rewardCollected = stored.rewardCollected || Game.PaidDeeds.IsDone(DeedOf(stored.id)),
        })];
        var furthest = all.OrderBy(IsOutOfReach).ThenByDescending(ShareOf).Take(QuestsPerDay).ToList();
        return AdjustDailyTaskInCard(all.Where(stored => ShareOf(stored) >= 1 || furthest.Contains(stored)));
    }

    private double ShareOf(StoredQuest stored)
    {
        if (stored.rewardCollected) return 1;
        return QuestOf(stored.id) is { } quest ? (double)stored.collectedAmount / quest.taskInfo.RequiredAmount : 0;
    }

    private List<QuestID> Undrawn(IEnumerable<StoredQuest> used) =>
        [
            .. data.AllQuests.Where(CanBeCompleted).Select(info => info.TaskId)
                .Where(id => !Game.PaidDeeds.IsDone(DeedOf(id)))
                .Except(used.Select(stored => stored.id)),
        ];

    private bool CanBeCompleted(Vexo_QuestScriptable info)
    {
        if (Game.MyDB.CurrentLevel < info.FromLevel) return false;
        if (!Events.App.Levels.IsAnyLeft && NeedsLevels(info.TaskId)) return false;
        return info.TaskId switch
        {
            QuestID.watchAdTask => Events.App.Ui.Ads.IsServed,
            QuestID.completeLevels => Events.App.Levels.AreLeft(info.RequiredAmount),
            QuestID.completeLevelsWithoutFail => Events.App.Levels.AreLeft(Zid3_DailyQuest.StreakLength * info.RequiredAmount),
            QuestID.sentHelp or QuestID.requestHelp =>
                Game.GameUtilities.IsLoggedIn && Events.App.Find<SocialDataFeature>()?.Social.APIHandler.IsCommingSoon != true,
            QuestID.completeAreaTask =>
                (Events.App.Find<RoomsFeature>()?.Areas.TaskManager.RemainingTasks ?? int.MaxValue) >= info.RequiredAmount,
            _ => true,
        };
    }

    // Coins, rooms and requests for lives need levels too: without them there is little to buy, no star to win and no life to lose.
    private static bool NeedsLevels(QuestID id) => id is not (QuestID.watchAdTask or QuestID.stayActive or QuestID.sentHelp);

    private bool IsOutOfReach(StoredQuest stored)
    {
        if (ShareOf(stored) >= 1) return false;
        var wins = WinsNeededFor(stored);
        return wins > 0 && !Events.App.Levels.AreLeft(wins);
    }

    private int WinsNeededFor(StoredQuest stored)
    {
        var remaining = (QuestOf(stored.id)?.taskInfo.RequiredAmount ?? 0) - stored.collectedAmount;
        return stored.id switch
        {
            QuestID.completeLevels => remaining,
            QuestID.completeLevelsWithoutFail => Zid3_DailyQuest.StreakLength * remaining - Counters.ValidWinStreak,
            // The player can still spend the stars they have.
            QuestID.completeAreaTask => 0,
            // Coins can still buy a few things, and replacing a quest that has begun would lose its progress.
            QuestID.spendCoin when stored.collectedAmount > 0 => 0,
            _ => NeedsLevels(stored.id) ? 1 : 0,
        };
    }

    private StoredQuest Draw(IEnumerable<StoredQuest> used)
    {
        var id = Game.DiceFor("daily quests").Pick(Undrawn(used));
        // Only the fifth win in a row counts, so a longer streak could never complete the quest.
        if (id == QuestID.completeLevelsWithoutFail) Counters.levelWinInSequnce = 0;
        return new(id);
    }

    private IEnumerable<StoredQuest> KnownQuests(IEnumerable<StoredQuest> quests) =>
        quests.Where(stored => QuestOf(stored.id) is not null).DistinctBy(stored => stored.id);

    /// <summary>Keeps these quests, and draws more until there are enough for a day.</summary>
    private List<StoredQuest> FillUp(IEnumerable<StoredQuest> kept)
    {
        List<StoredQuest> all = [.. KnownQuests(kept)];
        while (all.Count < QuestsPerDay && Undrawn(all).Count > 0) all.Add(Draw(all));
        return all;
    }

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
        SaveToPlayerPref(currentActiveQuestsData with { storedRunningEvents = changed });
    }

    /// <summary>Puts the claimed quests last.</summary>
    private static List<StoredQuest> AdjustDailyTaskInCard(IEnumerable<StoredQuest> quests) =>
        [.. quests.OrderBy(stored => stored.rewardCollected)];

    private void SaveToPlayerPref(DailyQuestData day) => Game.SPrefs.InOneWrite(() =>
    {
        Store.Write(DBKeys.dailyQuestData, day);
        var counts = day.storedRunningEvents
            .DistinctBy(stored => stored.id).ToDictionary(stored => stored.id, stored => stored.collectedAmount);
        if (counts.Count == 0) Game.SPrefs.DeleteKey(CountsKey);
        else Store.Write(CountsKey, new Dictionary<int, Dictionary<QuestID, int>> { [Game.Days.Today.DayNumber] = counts });
        Game.SPrefs.AfterWrite(ReportUpdate);
    });
}
