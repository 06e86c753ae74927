using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.DailyQuests;

/// <summary>
/// A daily quest of any kind. It reads its progress from the day's record, and listens for what it counts while it is active.
/// </summary>
public sealed partial class Vexo_CollectItemQuest
{
    public Vexo_QuestScriptable taskInfo { get; }

    public int currentColletedCount => Math.Clamp(Stored?.collectedAmount ?? 0, 0, taskInfo.RequiredAmount);

    public QuestStatus taskStatus => Stored switch
    {
        null => QuestStatus.notActive,
        { rewardCollected: true } => QuestStatus.Collected,
        { collectedAmount: var count } => count >= taskInfo.RequiredAmount ? QuestStatus.Completed : QuestStatus.Active,
    };

    /// <summary>
    /// The quest's entry in the inbox. Its action only marks the reward as collected, because the inbox grants it in the same write.
    /// </summary>
    public EventInfo thisEvent { get; }

    private DailyQuestData.StoredQuest? Stored => quests.Find(taskInfo.TaskId);

    private readonly GameRoot game;
    private readonly Vexo_DailyQuests quests;
    private Life? listeningLife;

    internal Vexo_CollectItemQuest(GameRoot game, Vexo_DailyQuests quests, Vexo_QuestScriptable info)
    {
        this.game = game;
        this.quests = quests;
        taskInfo = info;
        thisEvent = new()
        {
            eventName = info.TaskShortName,
            eventIconSprite = info.TaskImage,
            eventCollectMessage = "Quest Completed Succesfully,collect reward now!",
            eventAction = CollectEventRewards,
            rewardDataIfCanCollect = info.TaskRewards,
            status = EventStatus.notActive,
        };
    }

    public bool IsEventRunning() => taskStatus == QuestStatus.Active;

    public EventStateData GetEventStateData(int added = 0) => new(taskInfo.TaskImage, currentColletedCount, taskInfo.RequiredAmount)
    {
        eventRewardDisplayName = taskInfo.TaskName,
        addedProgress = added,
    };

    /// <summary>Grants the reward, or returns null if there is none to claim.</summary>
    public Granted? Claim() => game.Rewards.Claim(taskInfo.TaskRewards, () => taskStatus == QuestStatus.Completed, CollectEventRewards);

    /// <summary>Marks the reward as collected. The caller grants it in the same write.</summary>
    public void CollectEventRewards()
    {
        if (taskStatus == QuestStatus.Completed) quests.ClaimedTaskReward(taskInfo.TaskId);
        // The quest has changed in the meantime, so the inbox needs its new status.
        else game.SPrefs.AfterWrite(quests.ReportUpdate);
    }

    public void AddOneStepToTask() => CollectedTarget(1);

    /// <summary>Adds a collected amount to the progress. In quests that aren't summed, the amount replaces the progress.</summary>
    public void CollectedTarget(int amount) =>
        OnTaskUpdate(quests.IsSummed(taskInfo.TaskId) ? (long)currentColletedCount + amount : amount);

    /// <summary>
    /// Starts or stops listening and informs the inbox, as the stored status requires. A quest that stays active listens without a break,
    /// so that a minute that has begun still counts.
    /// </summary>
    internal void FollowRecord(Life life)
    {
        var status = taskStatus;
        var isListening = listeningLife is { HasEnded: false };
        if (status != QuestStatus.Active)
        {
            listeningLife?.End();
        }
        else if (!isListening)
        {
            listeningLife = new(life);
            Listen(listeningLife);
        }

        var inboxStatus = status switch
        {
            QuestStatus.Completed => EventStatus.completedAndCanCollect,
            QuestStatus.Collected => EventStatus.completedAndCollected,
            // The inbox leaves out a quest in progress.
            _ => EventStatus.notActive,
        };
        if (inboxStatus == thisEvent.status) return;

        thisEvent.status = inboxStatus;
        game.Vexo_GameDelegates.Raise_OnEventDataUpdate(thisEvent);
    }

    private void Listen(Life life)
    {
        var hub = game.Vexo_GameDelegates;
        switch (taskInfo.TaskId)
        {
            case QuestID.spendCoin: hub.onCoinSpend.Listen(CollectedTarget, life); break;
            case QuestID.completeAreaTask: hub.onAreaTaskDone.Listen(AddOneStepToTask, life); break;
            case QuestID.watchAdTask: hub.onWatchedAd.Listen(AddOneStepToTask, life); break;
            case QuestID.sentHelp: hub.onSendHeartHelp.Listen(AddOneStepToTask, life); break;
            case QuestID.requestHelp: hub.onRequestHeartHelp.Listen(AddOneStepToTask, life); break;
            case QuestID.stayActive: game.Clocks.Game.Run(CountMinutes(), life); break;
            default: hub.OnDailyQuestDataAdded.Listen(TakeLevelCounter, life); break;
        }
    }

    private void TakeLevelCounter()
    {
        var count = quests.Counters[taskInfo.TaskId];
        if (count > 0) CollectedTarget(count);
    }

    private IEnumerable<Wait> CountMinutes()
    {
        while (true)
        {
            yield return Wait.Seconds(60);
            OnTaskUpdate(currentColletedCount + 1);
        }
    }

    /// <summary>Stores the progress if the quest is active.</summary>
    private void OnTaskUpdate(long count)
    {
        if (IsEventRunning()) quests.UpdateIntoCurrentTask(taskInfo.TaskId, (int)Math.Clamp(count, 0, taskInfo.RequiredAmount));
    }
}
