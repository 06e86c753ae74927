using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>
/// A calendar of rewards for coming back every day. After a missed day the calendar starts again at day 1. The stored deadline is the
/// midnight at which the streak ends. The next reward can be collected on the day before that midnight.
/// </summary>
public sealed class Vexo_DailyBonusRewardController(GameApp app, DailyBonusData data)
{
    /// <summary>The number of days from one milestone to the next.</summary>
    public const int mileStonGap = 7;

    /// <summary>Raised when a reward was collected, and when a new day begins.</summary>
    public Signal Changed { get; } = new(app.Game.Log);

    /// <summary>
    /// The entry in the inbox. Its action only marks the day as collected: the inbox grants the rewards in the same write.
    /// </summary>
    public EventInfo thisEvent { get; } = new()
    {
        eventName = "Daily Bonus",
        eventIconSprite = "shop/SideDailyBonus",
        eventCollectMessage = "Your daily bonus is waiting!",
    };

    public bool IsUnlocked => Game.MyDB.CurrentLevel >= data.UnlockLevel;

    public bool CanCollectReward => IsUnlocked && !IsTodayRewardCollected;

    public bool IsTodayRewardCollected => DaysUntilStreakEnds > 1;

    public int Streak => DaysUntilStreakEnds > 0 ? Prefs.GetInt(DBKeys.dailyRewardStreak) : 0;

    /// <summary>
    /// The midnight at which the next reward can be collected, a day before the streak ends. Null if one can be collected now.
    /// </summary>
    public DateTime? NextAt
    {
        get
        {
            if (!IsTodayRewardCollected) return null;
            var streakEnd = Game.Days.Tomorrow.AddDays(DaysUntilStreakEnds - 1);
            return streakEnd.AddDays(-1);
        }
    }

    private GameRoot Game => app.Game;

    private SPrefs Prefs => app.Game.SPrefs;

    /// <summary>The days until the deadline: 2 once today's reward is collected, 1 before, and 0 or less if the streak has ended.</summary>
    private int DaysUntilStreakEnds
    {
        get
        {
            if (Timers.Parse(Prefs.GetString(DBKeys.DailyBonusRewardTimer)) is not { } deadline) return 0;
            var days = DateOnly.FromDateTime(deadline).DayNumber - Game.Days.Today.DayNumber;
            // A deadline that is too far ahead comes from a wrong clock.
            return days <= Timers.Longest.Days ? days : 0;
        }
    }

    /// <summary>The day whose reward is collected next.</summary>
    public int GetMyClaimedIndex()
    {
        if (DaysUntilStreakEnds <= 0) return 1;
        var day = Prefs.GetInt(DBKeys.dailyRewardIndexNew);
        return day > 0 && day <= GetItemCount() ? day : 1;
    }

    /// <summary>
    /// The first day on the track that isn't collected yet. After the last day, this is the number of days plus one, until day 1 can be
    /// collected.
    /// </summary>
    public int DayOnTrack
    {
        get
        {
            var nextDay = GetMyClaimedIndex();
            var isLastDayCollected = IsTodayRewardCollected && nextDay == 1;
            return isLastDayCollected ? GetItemCount() + 1 : nextDay;
        }
    }

    public int GetMyBestStreak() => Prefs.GetInt(DBKeys.bestDailyRewardStreak);

    public int GetItemCount() => data.AllDaysRewards.Count;

    public int GetNextMileStoneForStep(int step) => Math.Clamp((step / mileStonGap + 1) * mileStonGap, mileStonGap, GetItemCount());

    public RewardList RewardsOf(int day) => data.AllDaysRewards[day - 1];

    /// <summary>Starts a new streak if the old one has ended, and notifies the listeners.</summary>
    public void SetStatus()
    {
        if (!IsUnlocked) return;
        if (DaysUntilStreakEnds <= 0) Store(day: 1, streak: 0, Game.Days.Tomorrow);
        else Notify();
    }

    /// <summary>Collects the reward of this day. Returns null if it can't be collected now.</summary>
    public Granted? CollectedTodayReward(int day)
    {
        var granted = Game.Rewards.Claim(RewardsOf(day), () => CanCollectReward && day == GetMyClaimedIndex(), AddIntoCurrentStreak);
        if (granted is not null)
            app.Analytics.Usage.SaveAnalyticsData(usage => usage.Daily100_Rewards_Collected.AddRewardsToRewardsCountData(granted.Rewards));
        return granted;
    }

    /// <summary>Marks the day as collected, but grants nothing. The inbox calls this when it grants the reward.</summary>
    public void DailyBonusCollectFromrewardCollect()
    {
        if (CanCollectReward) Prefs.InOneWrite(AddIntoCurrentStreak);
    }

    /// <summary>For testers: sets the streak to five days.</summary>
    public void AddIntoIndexAdmin() => Prefs.SetInt(DBKeys.dailyRewardStreak, 5);

    /// <summary>For testers: makes the next reward available at once.</summary>
    public void MakeDue() => MakeDue(GetMyClaimedIndex());

    public void MakeDue(int day) => Store(day, Streak, Game.Days.Tomorrow);

    private void AddIntoCurrentStreak()
    {
        var streak = Streak + 1;
        var best = Math.Max(streak, GetMyBestStreak());
        Prefs.SetInt(DBKeys.bestDailyRewardStreak, best);
        var nextDay = GetMyClaimedIndex() % GetItemCount() + 1;
        Store(nextDay, streak, deadline: Game.Days.Tomorrow.AddDays(1));
        app.Analytics.Usage.SaveAnalyticsData(usage =>
        {
            usage.Daily100_CountData.AddCountToEventData("Collected_Count");
            usage.Daily100_CountData.ReplaceIfGreaterThenEventData("best_Streak", best);
        });
    }

    private void Store(int day, int streak, DateTime deadline) => Prefs.InOneWrite(() =>
    {
        Prefs.SetInt(DBKeys.dailyRewardIndexNew, day);
        Prefs.SetInt(DBKeys.dailyRewardStreak, streak);
        Prefs.SetString(DBKeys.DailyBonusRewardTimer, Timers.Text(deadline));
        Prefs.AfterWrite(Notify);
    });

    private void Notify()
    {
        var isDue = CanCollectReward;
        thisEvent.status = isDue ? EventStatus.completedAndCanCollect : EventStatus.completedAndCollected;
        thisEvent.eventAction = isDue ? DailyBonusCollectFromrewardCollect : null;
        thisEvent.rewardDataIfCanCollect = isDue ? RewardsOf(GetMyClaimedIndex()) : [];
        Game.Vexo_GameDelegates.Raise_OnEventDataUpdate(thisEvent);
        Changed.Raise();
    }
}
