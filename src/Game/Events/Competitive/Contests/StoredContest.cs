using Dornapel.Game.Events.Framework;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Competitive;

/// <summary>
/// A contest in the save: the group as a single text, and the player's score under its own key. The table depends only on these and the
/// time, so it is the same however often it is read. A finished table shows the last moment of its period.
/// </summary>
public abstract class StoredContest<TRow> : Contest where TRow : class, IContestRow, new()
{
    public string EventScoreKey { get; }

    public override Standings? Table
    {
        get
        {
            if (record.Ended is { } ended) return UpdateRanks(ended.Record, ended.Period.End.AddTicks(-1), isTodaysData: false);
            return EventClass is { } group ? UpdateRanks(group, Now, isTodaysData: true) : null;
        }
    }

    public override bool HasDataKey => EventClass is not null;

    protected Vexo_BotHandler Bots { get; }

    protected DateTime Now => Timer.GetTimeNow;

    protected int Score => Game.SPrefs.GetInt(EventScoreKey);

    /// <summary>The key under which the prize is noted in <see cref="PaidDeeds"/>, so that two devices don't both pay it.</summary>
    protected string Deed => DeedOf(record.Ended?.Period ?? Timer.Period, Table?.StartDate ?? 0);

    protected EventUserClass<TRow>? EventClass => record.Current is { } group && CheckIsNotNull(group) ? group : null;

    private PlayerLevels Levels => Events.App.Levels;

    private readonly PeriodRecord<EventUserClass<TRow>> record;

    /// <param name="fault">The log message for a group that can't be read, instead of the usual one.</param>
    protected StoredContest(
        Vexo_EventsStarterController events, Vexo_BotHandler bots, string eventName, string eventDataKey, string scoreKey,
        string? fault = null)
        : base(events, eventName)
    {
        Bots = bots;
        EventScoreKey = scoreKey;
        record = Keep<EventUserClass<TRow>>(
            owes: ended => CheckIsNotNull(ended.Record)
                && ended.Record.eventGrpUsers[0] is { Gain: > 0, IsClaimed: false }
                && !IsPaid(ended),
            key: eventDataKey,
            pointsOf: group => CheckIsNotNull(group) ? group.eventGrpUsers[0].Gain : 0);
        record.Fault = fault;
        Game.CloudSave.UserData.Follow(EventName, numbers: [scoreKey]);
    }

    public override Granted? ActivateEvent() =>
        Game.Rewards.Claim(StartReward, () => IsOffered && !HasDataKey && Levels.AreLeft(WinsNeeded), Join);

    /// <summary>
    /// Stores the time at which the player ran out of levels. A contest by points then continues to its end, but no score changes any more.
    /// </summary>
    public override void InitializeBasicEvent()
    {
        // Saving the group sets its LastLevelDate.
        if (EventClass is { LastLevelDate: null } && !Levels.IsAnyLeft) SaveDataKey();
    }

    public override void AddScore(int points) => Game.SPrefs.InOneWrite(() =>
    {
        Game.SPrefs.SetInt(EventScoreKey, (int)Math.Clamp((long)Score + points, 0, int.MaxValue));
        SaveGroup();
    });

    public override void SaveDataKey() => SaveGroup();

    // A table without a prize isn't noted as paid, because the player may have won a prize on another device.
    public override void CheckForClearData(Standings seen) => Game.SPrefs.InOneWrite(() =>
    {
        if (Table is not { } table) return;
        var hasSeenTable = table.StartDate == seen.StartDate;
        if (!hasSeenTable || !table.IsEventFinished || table.Prize.Count > 0) return;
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
        // If there is a group already, a wrong clock had ended this period, and now the period runs again.
        if (EventClass is not { } group) return;
        Game.SPrefs.SetInt(EventScoreKey, group.eventGrpUsers[0].ReachScore);
        IsOpenOnceCalled(); // Marks the event as opened.
    }

    /// <summary>
    /// Creates a group with its rivals. The caller adds the player and the date. Called inside the write that starts the contest.
    /// </summary>
    protected abstract EventUserClass<TRow> GenerateNewData();

    /// <summary>Whether a stored group with this number of rows is valid.</summary>
    protected abstract bool IsComplete(int rowCount);

    protected virtual string DeedOf(EventPeriod? period, long startDate) => record.DeedOf(period);

    /// <summary>
    /// Whether another device has claimed the prize. Only a contest with several groups in a period has to override this.
    /// </summary>
    protected virtual bool IsPaid(Dated<EventUserClass<TRow>> ended) => false;

    /// <summary>Sets a rival's score after this many won levels. The score never falls.</summary>
    protected abstract void UpdateBotScore(TRow bot, long startDate, int levels);

    /// <summary>
    /// Returns a shorter time per level for a rival if the period ends soon, so that nobody can win by joining in the last minutes.
    /// </summary>
    protected int InTime(int secondsPerLevel)
    {
        var shareOfPlayTime = Math.Min(1, Timer.EndsAt.LeftAt(Now).TotalSeconds / Vexo_BotHandler.MaxPlaySeconds);
        return Math.Max(1, (int)Math.Round(secondsPerLevel * shareOfPlayTime));
    }

    protected virtual void UpdatePlayer(TRow player, int score) => player.ReachScore = Math.Max(score, player.StartScore);

    /// <summary>Equal rows keep their stored order, so the player comes before rivals with the same score.</summary>
    protected virtual IEnumerable<TRow> GetSortedParticipantDatas(IEnumerable<TRow> rows) => rows.OrderByDescending(row => row.Gain);

    protected virtual bool HasPlace(TRow row) => true;

    /// <summary>Whether the player's place can't change any more, so that it can be paid.</summary>
    protected virtual bool IsPlaceSettled(TRow player, bool isTodaysData) => !isTodaysData && player.Gain >= MinUserScoreForReward;

    /// <summary>Whether the contest is over before its period ends.</summary>
    protected virtual bool IsDecided(IReadOnlyList<TRow> rows) => false;

    /// <summary>Stores the current state of this period's group, with a change to its rows if there is one.</summary>
    protected void SaveGroup(Action<List<TRow>>? change = null)
    {
        if (EventClass is { } group) Save(group, change);
    }

    protected override void MarkCollected()
    {
        Game.PaidDeeds.SetDeed(Deed, PrizeWeight);
        if (record.Ended is null) SaveGroup(rows => rows[0].IsClaimed = true);
        else ForgetResult(group => group.eventGrpUsers[0].IsClaimed = true);
    }

    /// <summary>Whether a stored group is valid: complete, and with the player in the first row.</summary>
    protected bool CheckIsNotNull(EventUserClass<TRow>? group) =>
        group is { StartDate: > 0, CurrentUserID: GameUtilities.GuestID, eventGrpUsers: [{ IsPlayer: true }, ..] rows }
        && IsComplete(rows.Count) && rows.TrueForAll(row => row is not null);

    private void Join()
    {
        var group = GenerateNewData();
        group.StartDate = Now.Ticks;
        group.JoinedAtLevel = Levels.GetLevelNumberToLoad();
        group.eventGrpUsers.Insert(0, new() { UserID = GameUtilities.GuestID });
        Save(group);
        IsOpenOnceCalled(); // Marks the event as opened.
        // Every device joins under the same deed, so the start reward counts only once even if two devices have each started a group.
        Game.PaidDeeds.SetDeed(record.DeedOf(Timer.Period));
    }

    // Seeing the old result has marked the event as opened. With that mark, the invitation to the current period would not open.
    private void ForgetResult(Action<EventUserClass<TRow>>? markPaid = null)
    {
        record.ForgetEnded(markPaid);
        if (!HasDataKey) Store.ForgetOpenOnce(EventName);
    }

    private void Save(EventUserClass<TRow> group, Action<List<TRow>>? change = null) => Game.SPrefs.InOneWrite(() =>
    {
        if (!Levels.IsAnyLeft) group.LastLevelDate ??= Now.Ticks;
        var table = UpdateRanks(group, Now, isTodaysData: true);
        Store.SetRank(EventName, table.Player.Rank);
        change?.Invoke(group.eventGrpUsers);
        record.Set(group);
    });

    private void UpdateEventUsers(EventUserClass<TRow> group, DateTime time, bool isTodaysData)
    {
        var player = group.eventGrpUsers[0].AsPlayer(Game.SPrefs);
        if (isTodaysData) UpdatePlayer(player, Score);

        var rivalsStopAt = group.LastLevelDate ?? long.MaxValue;
        var elapsed = TimeSpan.FromTicks(Math.Min(time.Ticks, rivalsStopAt) - group.StartDate);
        var maxLevels = group.JoinedAtLevel is { } first ? Levels.LastLevel + 1 - first : int.MaxValue;
        foreach (var bot in group.eventGrpUsers.Skip(1))
        {
            var levels = Vexo_BotHandler.GetBotScore(elapsed.TotalSeconds, bot.LevelTime);
            UpdateBotScore(bot, group.StartDate, Math.Min(maxLevels, levels));
        }
    }

    /// <summary>Updates the scores and places of all rows, and returns the table at this time.</summary>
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
