using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Framework;

/// <summary>
/// The data that an event stores about the player for one period. When a period ends with something still to claim, its record stays in
/// the save until the player claims it. If a wrong clock has ended a period early, its record returns once the clock is right.
/// Reading returns a copy: only <see cref="Change"/> and <see cref="Set"/> store.
/// </summary>
public sealed class PeriodRecord<T> where T : class, new()
{
    /// <summary>At most this many settled records are kept, in case their period runs again.</summary>
    private const int MaxSettledRecords = 4;

    /// <summary>The record of the current period. Null if there is none yet, or if the event isn't running.</summary>
    public T? Current => Latest is { } latest && IsRunning(latest.Period) ? latest.Record : null;

    /// <summary>The oldest record of a past period with something still to claim.</summary>
    public Dated<T>? Ended => AllEnded().Find(IsOwed) is { } oldest ? new(oldest.Record, oldest.Period) : null;

    /// <summary>The record that was stored last, even if its period has ended. Meant for <c>OnPeriodEnded</c>.</summary>
    public Dated<T>? Latest =>
        store.Read<T>(keys.Record, Fault) is { } record && EventPeriod.Parse(Prefs.GetString(keys.Period)) is { } period
            ? new(record, period)
            : null;

    /// <summary>The key for <see cref="PaidDeeds.SetDeed"/>. Each period is paid once across all devices.</summary>
    public string Deed => DeedOf(Ended?.Period ?? timer.Period);

    /// <summary>The log message for a record that can't be read, instead of the usual one.</summary>
    public string? Fault { get; set; }

    /// <summary>
    /// Whether the last period's record is kept for <see cref="Amend"/> even if it is settled, until the next period ends.
    /// </summary>
    public bool KeepsLast { get; set; }

    private SPrefs Prefs => game.SPrefs;

    private readonly GameRoot game;
    private readonly Vexo_CheckEventActivateDeActivate store;
    private readonly WeekMonthlyEventTimer timer;
    private readonly PeriodKeys keys;
    private readonly Func<Dated<T>, bool> owes;
    private readonly Func<T, int> pointsOf;

    /// <param name="owes">Whether the player still has something to claim in a record.</param>
    /// <param name="pointsOf">The player's progress. When two devices differ, the record with more points wins.</param>
    public PeriodRecord(
        GameRoot game, Vexo_CheckEventActivateDeActivate store, WeekMonthlyEventTimer timer, string key, Func<Dated<T>, bool> owes,
        Func<T, int>? pointsOf = null)
    {
        this.pointsOf = pointsOf ?? (_ => 0);
        this.game = game;
        this.store = store;
        this.timer = timer;
        keys = new(key);
        this.owes = owes;
        game.CloudSave.UserData.Follow(timer.EventName, keys);
        // A record with points also contains rivals, who score even while the player does nothing.
        if (pointsOf is not null) game.CloudSave.UserData.Follow(timer.EventName, texts: [key], changesByItself: true);
    }

    public string DeedOf(EventPeriod? period) =>
        period is { } known ? PaidDeeds.OfDay(timer.EventName, known.Start) : timer.EventName;

    /// <returns>False, with nothing stored, if the event is locked or isn't running.</returns>
    public bool Set(T record)
    {
        if (!timer.IsEventIsUnlocked || timer.Period is not { } period) return false;
        Prefs.InOneWrite(() =>
        {
            Archive();
            Put(record, period);
        });
        return true;
    }

    /// <summary>Changes the current period's record, or creates it.</summary>
    /// <inheritdoc cref="Set"/>
    public bool Change(Action<T> change)
    {
        var record = Current ?? new();
        change(record);
        return Set(record);
    }

    /// <summary>Changes the oldest unsettled record, for results that are paid in parts. It is settled once everything is paid.</summary>
    public void ChangeEnded(Action<T> change) => ChangeOldest(oldest =>
    {
        change(oldest.Record);
        return oldest;
    });

    /// <summary>Settles the record in <see cref="Ended"/>, so that the next one takes its place.</summary>
    /// <param name="markPaid">Marks the record as paid. Otherwise a period that runs again would pay again.</param>
    public void ForgetEnded(Action<T>? markPaid = null) => ChangeOldest(oldest =>
    {
        markPaid?.Invoke(oldest.Record);
        return oldest with { IsDone = true };
    });

    /// <summary>Updates the records of past periods, settled ones included, when data for these periods arrives late.</summary>
    /// <param name="change">Returns null if it changed nothing, and otherwise whether the player has something to claim again.</param>
    public void Amend(Func<T, EventPeriod, bool?> change)
    {
        var all = AllEnded();
        var hasChanged = false;
        for (var i = 0; i < all.Count; i++)
        {
            var ended = all[i];
            if (IsRunning(ended.Period)) continue;
            var isOwedAgain = change(ended.Record, ended.Period);
            if (isOwedAgain is null) continue;
            all[i] = ended with { IsDone = ended.IsDone && !isOwedAgain.Value };
            hasChanged = true;
        }

        if (hasChanged) StoreEnded(all);
    }

    /// <summary>Deletes the current period's record. Unsettled records of earlier periods stay.</summary>
    public void Delete() => Prefs.InOneWrite(() =>
    {
        Archive();
        DeleteLatest();
    });

    /// <summary>Moves the record of a past period to the ended ones. If an earlier period runs again, its record is restored.</summary>
    internal void Archive()
    {
        if (Current is not null) return;
        // If there is a latest record, its period has ended, so it is among these.
        var all = AllEnded();
        if (Latest is not null || all.Exists(one => IsRunning(one.Period))) StoreEnded(all);
    }

    private void Put(T record, EventPeriod period)
    {
        store.Write(keys.Record, record);
        Prefs.SetString(keys.Period, period.ToText());
        Prefs.SetInt(keys.Points, pointsOf(record));
    }

    private void DeleteLatest()
    {
        // The stored period can stay, because it means nothing without a record.
        Prefs.DeleteKey(keys.Record);
        Prefs.DeleteKey(keys.Points);
    }

    private bool IsRunning(EventPeriod period) => period.Id == timer.Period?.Id;

    private bool IsOwed(EndedRecord one) => !one.IsDone && !IsRunning(one.Period) && owes(new(one.Record, one.Period));

    /// <summary>
    /// Whether the clock hasn't been checked, was ahead during the period, or may be far ahead now. Once it is right, the period can run
    /// again.
    /// </summary>
    private bool MayRunAgain(EventPeriod period) => !game.Calendar.IsCheckedServerTime
        || timer.GetTimeNow < period.Start || timer.GetTimeNow - period.Start > Timers.Longest;

    private List<EndedRecord> AllEnded()
    {
        List<EndedRecord> all =
        [
            .. from one in store.Read<List<PeriodKeys.Entry<T>?>>(keys.Ended) ?? []
               let period = EventPeriod.Parse(one?.Period)
               where period is not null && one.Record is not null
               select new EndedRecord(one.Record, period.Value, one.IsDone),
        ];
        if (Latest is { } latest && !IsRunning(latest.Period))
        {
            // If a tester has ended the period early, the current time replaces the planned end.
            var now = timer.GetTimeNow;
            var period = latest.Period.Contains(now) ? latest.Period with { End = now } : latest.Period;
            all.Add(new(latest.Record, period));
        }

        return all;
    }

    private void ChangeOldest(Func<EndedRecord, EndedRecord> change)
    {
        var all = AllEnded();
        var index = all.FindIndex(IsOwed);
        if (index < 0) return;
        all[index] = change(all[index]);
        StoreEnded(all);
    }

    private void StoreEnded(List<EndedRecord> all) => Prefs.InOneWrite(() =>
    {
        if (Current is null)
        {
            DeleteLatest();
            if (all.Find(one => IsRunning(one.Period)) is { } restored) Put(restored.Record, timer.Period!.Value);
        }

        var lastEnded = KeepsLast ? all.LastOrDefault(one => !IsRunning(one.Period)) : null;
        var settled = all.Where(one => !IsOwed(one) && !IsRunning(one.Period) && (one == lastEnded || MayRunAgain(one.Period)))
            .TakeLast(MaxSettledRecords).ToList();
        var kept = all.Where(one => IsOwed(one) || settled.Contains(one))
            .Select(one => new PeriodKeys.Entry<T>(one.Period.ToText(), one.Record, one.IsDone, pointsOf(one.Record))).ToList();

        if (kept.Count > 0) store.Write(keys.Ended, kept);
        else Prefs.DeleteKey(keys.Ended);
    });

    /// <param name="IsDone">Whether the player has claimed or seen everything in it.</param>
    private sealed record EndedRecord(T Record, EventPeriod Period, bool IsDone = false);
}
