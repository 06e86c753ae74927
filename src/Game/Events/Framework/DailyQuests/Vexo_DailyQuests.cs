using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using static Dornapel.Game.Events.Framework.DailyQuestData;

namespace Dornapel.Game.Events.Framework;

/// <summary>Draws three quests for each day and keeps their record. A reward that is not claimed by midnight lapses.</summary>
public sealed class Vexo_DailyQuests
{
    public const int QuestsADay = 3;

    /// <summary>The record has changed, and is stored.</summary>
    public Signal Changed { get; }

    public IReadOnlyList<Vexo_CollectItemQuest> allQuests { get; }

    /// <summary>Today's, the claimed ones last.</summary>
    public IReadOnlyList<Vexo_CollectItemQuest> activeQuests =>
        [.. Today.Select(stored => QuestOf(stored.id)).OfType<Vexo_CollectItemQuest>()];

    public Zid3_DailyQuest Counters { get; }

    public int UnlockLevel => data.UnlockLevel;

    /// <summary>So many rewards wait.</summary>
    public int CompletedCount => activeQuests.Count(quest => quest.taskStatus == QuestStatus.Completed);

    public bool CanCollectReward => CompletedCount > 0;

    /// <summary>There is another quest to draw.</summary>
    public bool CanExchange => Unused(Today).Count > 0;

    public DailyQuestData currentActiveQuestsData => record.Value;

    private IReadOnlyList<StoredQuest> Today => record.Value is var day && IsOfToday(day) ? day.storedRunningEvents ?? [] : [];

    private readonly GameApp app;
    private readonly GameRoot game;
    private readonly DailyQuestsData data;
    private readonly KeptRecord<DailyQuestData> record;

    public Vexo_DailyQuests(GameApp app, DailyQuestsData data)
    {
        (this.app, game, this.data) = (app, app.Game, data);
        (Changed, Counters, record) = (new(game.Log, nameof(Changed)), new(game), new(game, DBKeys.dailyQuestData));
        allQuests = [.. data.AllQuests.Select(info => new Vexo_CollectItemQuest(game, this, info))];
    }

    /// <summary>Goes on with today's quests, or draws them. A stored quest that the designers have taken out is drawn anew.</summary>
    public void SetUpDailyQuest()
    {
        var today = Today;
        if (game.MyDB.CurrentLevel < UnlockLevel) Store(new());
        else if (today.Count == 0) game.SPrefs.InOneWrite(DrawDay);
        else if (activeQuests.Distinct().Count() < today.Count) StoreDrawn(Filled(today));
        else Store(record.Value with { taskStartLevel = record.Value.taskStartLevel is not 0 and var level ? level : game.MyDB.CurrentLevel });
    }

    /// <summary>Puts another quest in the place of one of today's.</summary>
    public void RefreshQuest(Vexo_CollectItemQuest quest)
    {
        var today = Today;
        if (Find(quest.taskInfo.TaskId) is not { } old || !CanExchange) return;
        game.SPrefs.InOneWrite(() => StoreDrawn([.. today.Select(stored => stored == old ? Draw(today) : stored)]));
    }

    /// <summary>For testers: the quest begins again.</summary>
    public void ResetTaskData(QuestID id) => Change(id, _ => new(id));

    /// <summary>For testers: another three, as if a day had passed.</summary>
    public void CreateDailyTaskAgain() => game.SPrefs.InOneWrite(DrawDay);

    public void UpdateIntoCurrentTask(QuestID id, int amount) => Change(id, stored => stored with { collectedAmount = amount });

    internal StoredQuest? Find(QuestID id) => Today.Cast<StoredQuest?>().FirstOrDefault(stored => stored?.id == id);

    internal bool IsSummed(QuestID id) => !data.TaskToNotSumAndAdd.Contains(id);

    internal void ClaimedTaskReward(QuestID id) => game.SPrefs.InOneWrite(() =>
    {
        Change(id, stored => stored with { rewardCollected = true });
        EventRewardCollect(QuestOf(id)!.taskInfo.TaskRewards);
        if (record.Value.taskStartLevel is not 0 and var start) app.Analytics.Usage.Change(usage =>
        {
            usage.DailyQuest_LevelAnalyticsData.AddLevelToEventData($"{id}_Quest", game.MyDB.CurrentLevel - start, canReplace: true);
            if (Today.All(stored => stored.rewardCollected)) usage.DailyQuest_CountData.AddCountToEventData("End_Count");
        });
    });

    internal Granted GrantForTest(Vexo_CollectItemQuest quest)
    {
        EventRewardCollect(quest.taskInfo.TaskRewards);
        return game.Rewards.Grant(quest.taskInfo.TaskRewards);
    }

    private void EventRewardCollect(RewardList rewards) =>
        app.Analytics.Usage.Change(usage => usage.DailyQuest_Rewards_Collected.AddRewardsToRewardsCountData(rewards));

    private bool IsOfToday(DailyQuestData day) => Timers.Parse(day.taskDate ?? "") is { } date && DateOnly.FromDateTime(date) == game.Days.Today;

    private Vexo_CollectItemQuest? QuestOf(QuestID id) => allQuests.FirstOrDefault(quest => quest.taskInfo.TaskId == id);

    private List<QuestID> Unused(IEnumerable<StoredQuest> used) =>
        [.. data.AllQuests.Where(CanBeMet).Select(info => info.TaskId).Except(used.Select(stored => stored.id))];

    private bool CanBeMet(Vexo_QuestScriptable info) => game.MyDB.CurrentLevel >= info.FromLevel
        && (info.TaskId is not (QuestID.sentHelp or QuestID.requestHelp) || game.GameUtilities.IsLoggedIn);

    private StoredQuest Draw(IEnumerable<StoredQuest> used)
    {
        var id = game.DiceFor("daily quests").Pick(Unused(used));
        // Only the fifth win of a run counts, so a run that is longer already would never meet it.
        if (id == QuestID.completeLevelsWithoutFail) Counters.levelWinInSequnce = 0;
        return new(id);
    }

    private List<StoredQuest> Filled(IEnumerable<StoredQuest> some)
    {
        List<StoredQuest> all = [.. some.Where(stored => QuestOf(stored.id) is not null).DistinctBy(stored => stored.id)];
        while (all.Count < QuestsADay && Unused(all).Count > 0) all.Add(Draw(all));
        return all;
    }

    private void DrawDay()
    {
        StoreDrawn(Filled([]));
        app.Analytics.Usage.Change(usage => usage.DailyQuest_CountData.AddCountToEventData("Start_Count"));
    }

    private void StoreDrawn(IEnumerable<StoredQuest> drawn) =>
        Store(new() { storedRunningEvents = ClaimedLast(drawn), taskDate = Timers.Text(game.Days.Now), taskStartLevel = game.MyDB.CurrentLevel });

    private void Change(QuestID id, Func<StoredQuest, StoredQuest> change)
    {
        if (Find(id) is not null)
            Store(record.Value with { storedRunningEvents = ClaimedLast(Today.Select(stored => stored.id == id ? change(stored) : stored)) });
    }

    private static List<StoredQuest> ClaimedLast(IEnumerable<StoredQuest> quests) => [.. quests.OrderBy(stored => stored.rewardCollected)];

    private void Store(DailyQuestData day)
    {
        record.Value = day;
        game.SPrefs.AfterWrite(() =>
        {
            foreach (var quest in allQuests) quest.FollowRecord(app.Life);
            Changed.Raise();
        });
    }
}
