using Dornapel.Game.Events.Framework;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Competitive;

/// <summary>
/// A contest in the save: the group as one text, and the player's score under a key of its own. The table follows from these and the
/// time alone, so it is the same however often anybody has looked, and a finished one is as it was at the last moment.
/// </summary>
public abstract class StoredContest<TRow> : Contest where TRow : class, IContestRow, new()
{
    public string EventScoreKey { get; }

    public override Standings? Table => record.Ended is { } ended
        ? UpdateRanks(ended.Record, ended.Period.End.AddTicks(-1), isTodaysData: false)
        : EventClass is { } group ? UpdateRanks(group, Now, isTodaysData: true) : null;

    public override bool HasDataKey => EventClass is not null;

    protected Vexo_BotHandler Bots { get; }

    protected DateTime Now => Timer.GetTimeNow;

    protected int Score => Game.SPrefs.GetInt(EventScoreKey);

    /// <summary>What <see cref="Table"/> pays: two devices may both have won the same.</summary>
    protected string Deed => DeedOf(record.Ended?.Period ?? Timer.Period, Table?.StartDate ?? 0);

    protected EventUserClass<TRow>? EventClass => record.Current is { } group && CheckIsNotNull(group) ? group : null;

    private PlayerLevels Levels => Events.App.Levels;

    private readonly PeriodRecord<EventUserClass<TRow>> record;

    protected StoredContest(
        Vexo_EventsStarterController events, Vexo_BotHandler bots, string eventName, string eventDataKey, string scoreKey,
        string? fault = null)
        : base(events, eventName)
    {
        Bots = bots;
        EventScoreKey = scoreKey;
        record = Keep<EventUserClass<TRow>>(
            ended => CheckIsNotNull(ended.Record) && ended.Record.eventGrpUsers[0] is { Gain: > 0, IsClaimed: false } && !IsPaid(ended),
            eventDataKey,
            group => CheckIsNotNull(group) ? group.eventGrpUsers[0].Gain : 0);
        record.Fault = fault;
        Game.CloudSave.UserData.Follow(EventName, numbers: [scoreKey]);
    }

    public override Granted? ActivateEvent() => Game.Rewards.Claim(
        StartReward, () => IsOffered && !HasDataKey && Levels.AreLeft(WinsNeeded), () =>
    {
        var group = GenerateNewData();
        group.StartDate = Now.Ticks;
        group.JoinedAtLevel = Levels.GetLevelNumberToLoad();
        group.eventGrpUsers.Insert(0, new() { UserID = GameUtilities.GuestID });
        Save(group);
        IsOpenOnceCalled();
        // Of two devices that have each started one, that with more points goes on.
        Game.PaidDeeds.Name(record.DeedOf(Timer.Period));
    });

    /// <summary>A contest by points runs on to its end after the last level, and nobody moves any more.</summary>
    public override void InitializeBasicEvent()
    {
        if (EventClass is { LastLevelDate: null } && !Levels.IsAnyLeft) SaveDataKey();
    }

    public override void AddScore(int points) => Game.SPrefs.InOneWrite(() =>
    {
        Game.SPrefs.SetInt(EventScoreKey, (int)Math.Clamp((long)Score + points, 0, int.MaxValue));
        Change(_ => { });
    });

    public override void SaveDataKey() => Change(_ => { });

    // No deed: that the result was seen here weighs less than a prize that waits on another device.
    public override void CheckForClearData(Standings seen) => Game.SPrefs.InOneWrite(() =>
    {
        if (Table is not { IsEventFinished: true, Prize.Count: 0 } table || table.StartDate != seen.StartDate) return;
        if (table.IsTodaysData) ClearDataKey();
        else ForgetResult();
    });

    public override void ClearDataKey() => Game.SPrefs.InOneWrite(() =>
    {
        record.Delete();
        Game.SPrefs.SetInt(EventScoreKey, 0);
        Store.SetRank(EventName, 0);
        Store.ForgetOpenOnce(EventName);
    });

    public override void OnPeriodEnded(EventPeriod period)
    {
        Game.SPrefs.SetInt(EventScoreKey, 0);
        Store.DeleteEventKeys(EventName, isDeleteClaimedrewards: true, hasDeleteRecord: false);
    }

    public override void OnPeriodBegan(EventPeriod period)
    {
        // It runs again, after a clock that was wrong.
        if (EventClass is not { } group) return;
        Game.SPrefs.SetInt(EventScoreKey, group.eventGrpUsers[0].ReachScore);
        IsOpenOnceCalled();
    }

    /// <summary>A group with its rivals; the player and the date are added to it. It comes inside the write that starts it.</summary>
    protected abstract EventUserClass<TRow> GenerateNewData();

    protected abstract bool IsComplete(int rows);

    protected virtual string DeedOf(EventPeriod? period, long startDate) => record.DeedOf(period);

    /// <summary>Whether another device has claimed it. Where a period has one group, the save's own record says so.</summary>
    protected virtual bool IsPaid(Dated<EventUserClass<TRow>> ended) => false;

    /// <summary>Brings a rival to where he is once he has won so many levels. He never falls back.</summary>
    protected abstract void UpdateBotScore(TRow bot, long startDate, int levels);

    /// <summary>
    /// The pace of a rival who plays all of his time before the period is over: nobody wins by joining in the last minutes.
    /// </summary>
    protected int InTime(int pace) => Math.Max(1,
        (int)Math.Round(pace * Math.Min(1, Timer.EndsAt.LeftAt(Now).TotalSeconds / Vexo_BotHandler.Stamina)));

    protected virtual void UpdatePlayer(TRow player, int score) => player.ReachScore = Math.Max(score, player.StartScore);

    /// <summary>Equal rows keep their stored order, so the player stands before a rival with as much.</summary>
    protected virtual IEnumerable<TRow> GetSortedParticipantDatas(IEnumerable<TRow> rows) => rows.OrderByDescending(row => row.Gain);

    protected virtual bool HasPlace(TRow row) => true;

    /// <summary>Whether the player's place is settled, so that it may be paid.</summary>
    protected virtual bool IsPlaceSettled(TRow player, bool isTodaysData) => !isTodaysData && player.Gain >= MinUserScoreForReward;

    /// <summary>Whether it is over before its period is.</summary>
    protected virtual bool IsDecided(IReadOnlyList<TRow> rows) => false;

    /// <summary>Stores this period's group as it stands now, with a change to its rows.</summary>
    protected void Change(Action<List<TRow>> change)
    {
        if (EventClass is { } group) Save(group, change);
    }

    protected override void MarkCollected()
    {
        Game.PaidDeeds.Name(Deed, PrizeWeight);
        if (record.Ended is null) Change(rows => rows[0].IsClaimed = true);
        else ForgetResult(group => group.eventGrpUsers[0].IsClaimed = true);
    }

    protected bool CheckIsNotNull(EventUserClass<TRow>? group) =>
        group is { StartDate: > 0, CurrentUserID: GameUtilities.GuestID, eventGrpUsers: [{ IsPlayer: true }, ..] rows }
        && IsComplete(rows.Count) && rows.TrueForAll(row => row is not null);

    // Looking at an old result is no look at the period that runs: its invitation is still to come.
    private void ForgetResult(Action<EventUserClass<TRow>>? markPaid = null)
    {
        record.ForgetEnded(markPaid);
        if (!HasDataKey) Store.ForgetOpenOnce(EventName);
    }

    private void Save(EventUserClass<TRow> group, Action<List<TRow>>? change = null) => Game.SPrefs.InOneWrite(() =>
    {
        if (!Levels.IsAnyLeft) group.LastLevelDate ??= Now.Ticks;
        Store.SetRank(EventName, UpdateRanks(group, Now, isTodaysData: true).Player.Rank);
        change?.Invoke(group.eventGrpUsers);
        record.Set(group);
    });

    private void UpdateEventUsers(EventUserClass<TRow> group, DateTime time, bool isTodaysData)
    {
        var player = group.eventGrpUsers[0].AsPlayer(Game.SPrefs);
        if (isTodaysData) UpdatePlayer(player, Score);
        var elapsed = TimeSpan.FromTicks(Math.Min(time.Ticks, group.LastLevelDate ?? long.MaxValue) - group.StartDate).TotalSeconds;
        var most = group.JoinedAtLevel is { } first ? Levels.LastLevel + 1 - first : int.MaxValue;
        foreach (var bot in group.eventGrpUsers.Skip(1))
            UpdateBotScore(bot, group.StartDate, Math.Min(most, Vexo_BotHandler.GetBotScore(elapsed, bot.LevelTime)));
    }

    protected Standings UpdateRanks(EventUserClass<TRow> group, DateTime time, bool isTodaysData)
    {
        var rows = group.eventGrpUsers;
        var player = rows[0];
        UpdateEventUsers(group, time, isTodaysData);
        var sorted = GetSortedParticipantDatas(rows).ToList();
        foreach (var (index, row) in sorted.Index()) row.Rank = HasPlace(row) ? index + 1 : 0;
        return new(group.StartDate, rows, sorted, isTodaysData)
        {
            Prize = !player.IsClaimed && IsPlaceSettled(player, isTodaysData) ? RewardsOf(player.Rank) : [],
            IsEventFinished = !isTodaysData || IsDecided(rows),
            BaseTime = group.BaseTime ?? 0,
        };
    }
}
