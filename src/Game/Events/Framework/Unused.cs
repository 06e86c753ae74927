/*
 * Adds queries and small edits to several partial classes of the event framework, working on state
 * that their other parts hold. What is stored goes through prefs under text keys, so a reader, a
 * writer and a deleter must build the same key. The event queries ask the event's timer, which
 * works out its answer anew on each call.
 */
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Framework;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial record EventTargetData
{
    /// <summary>
    /// True for no goals or one; amounts 5 and 5 give true, 5 and 8 give false.
    /// </summary>
    public bool AreAllAmountSame => taskGoals.DistinctBy(goal => goal.requiredAmount).Count() <= 1;
}

public abstract partial class OnlineEvent
{
    /// <summary>Writes the remaining time into labels.</summary>
    public OnlineEventTimer onlineEventTimer => field ??= new(Events.App.Ui, this);
}

public sealed partial class OnlineEventTimer
{
    public void TurnOffTimer() => TimerTextAr.Clear();
}

public sealed partial class StaticPlayTimeRewardsData
{
    private const string RewardCollectedFormat = "PlayTimeReward_{0}";
    public int GetLastPlayTimeInMin() => prefs.GetInt(LastPlayTimeInMinKey);
    // The key alone marks the reward as collected, whatever its value.
    public void SetRewardCollected(int step) => prefs.SetInt(KeyOf(step), 0);
    public bool IsRewardCollected(int step) => prefs.HasKey(KeyOf(step));

    /// <summary>
    /// Steps count from 0 and the argument is exclusive: 3 deletes PlayTimeReward_0 to
    /// PlayTimeReward_2.
    /// </summary>
    public void DeleteRewardCollectedRecord(int steps) => prefs.InOneWrite(() =>
    {
        for (var step = 0; step < steps; step++) prefs.DeleteKey(KeyOf(step));
    });

    private static string KeyOf(int step) => RewardCollectedFormat.Replace("{0}", $"{step}");
}

public sealed partial class Vexo_CheckEventActivateDeActivate
{
    /// <summary>
    /// Compares only the player's level, so it can be true between two periods; IsEventActive looks
    /// only at the period.
    /// </summary>
    public bool IsEventUnlocked(string key) => GetTimerInstance(key).IsEventIsUnlocked;
    public bool IsEventActive(string key) => GetTimerInstance(key).IsEventIsActive;
    public bool CheckIsCurrentWeek(long time) => Contains(EventPeriod.WeekOf(GetTodayDate), time);
    public bool CheckIsCurrentMonth(long time) => Contains(EventPeriod.MonthOf(GetTodayDate), time);
    public bool CheckIsCurrentDay(long time) => Contains(EventPeriod.OfDays(GetTodayDate, 1), time);
    public int GetRank(string key) => prefs.GetInt($"{key}_Rank");

    /// <summary>The level at which the player joined, their band of levels, and whether they can win a prize.</summary>
    public (int StartLevel, int LevelGroup, bool IsEligible) GetEntry(string key) =>
        (prefs.GetInt($"{key}_StartLvl"), prefs.GetInt($"{key}_LvlGrp"), prefs.GetInt($"{key}_Eligible") == 1);

    /// <summary>
    /// One write keeps the three values together, as GetEntry reads them as a set.
    /// </summary>
    public void SetEntry(string key, int startLevel, int levelGroup, bool isEligible) => prefs.InOneWrite(() =>
    {
        prefs.SetInt($"{key}_StartLvl", startLevel);
        prefs.SetInt($"{key}_LvlGrp", levelGroup);
        prefs.SetInt($"{key}_Eligible", isEligible ? 1 : 0);
    });

    /// <summary>
    /// Matches the default key of Keep; a record stored under a key of its own stays.
    /// </summary>
    public void DeleteRecord(string key) => Delete(key + RecordSuffix, $"{key}_LastRecordStoredDate");
}

public sealed partial class Vexo_EventsStarterController
{
    public void RemoveEvent(Vexo_IBasicEvent rules)
    {
        // Both lists are replaced, not changed in place, so a CallEach loop already under way
        // finishes on the old one.
        AllMyEventsGameObject = [.. AllMyEventsGameObject.Except([rules])];
        myRunningEvents = [.. myRunningEvents.Except([rules])];
    }
}

public sealed partial class WeekMonthlyEventTimer
{
    /// <summary>The remaining time in seconds.</summary>
    public double eventTimeInSecond => EndsAt.LeftAt(GetTimeNow).TotalSeconds;
}
