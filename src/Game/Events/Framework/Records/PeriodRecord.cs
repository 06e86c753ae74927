using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Framework;

/// <summary>
/// What an event keeps of the player for one period. When the period is over, a record that still owes something waits in the save
/// until it is claimed, however many periods pass. One that a wrong clock has ended goes on where it stood once the clock is right.
/// Reading gives a copy: only <see cref="Change"/> and <see cref="Set"/> store.
/// </summary>
public sealed class PeriodRecord<T> where T : class, new()
{
    /// <summary>So many are kept that owe nothing, for periods that may run again.</summary>
    private const int MostDone = 4;

    /// <summary>The record of the period that runs; null when it has none yet, or none runs.</summary>
    public T? Current => Latest is { } latest && IsRunning(latest.Period) ? latest.Record : null;

    /// <summary>The oldest record of a period that is over which still owes something.</summary>
    public Dated<T>? Ended => AllEnded().Find(IsOwed) is { } oldest ? new(oldest.Record, oldest.Period) : null;

    /// <summary>The record that was stored last, also just after its period: for <c>OnPeriodEnded</c>.</summary>
    public Dated<T>? Latest =>
        store.Read<T>(keys.Record, Fault) is { } record && EventPeriod.Parse(Prefs.GetString(keys.Period)) is { } period
            ? new(record, period)
            : null;

    /// <summary>For <see cref="PaidDeeds.Name"/>: each period is paid for itself, on whichever device.</summary>
    public string Deed => DeedOf(Ended?.Period ?? timer.Period);

    /// <summary>What the log says when it can't be read, in the place of the usual words.</summary>
    public string? Fault { get; set; }

    /// <summary>Whether the last period's record stays for <see cref="Amend"/> when it owes nothing, until the next one is over.</summary>
    public bool KeepsLast { get; set; }

    private SPrefs Prefs => game.SPrefs;

    private readonly GameRoot game;
    private readonly Vexo_CheckEventActivateDeActivate store;
    private readonly WeekMonthlyEventTimer timer;
    private readonly PeriodKeys keys;
    private readonly Func<Dated<T>, bool> owes;
    private readonly Func<T, int> pointsOf;

    /// <param name="pointsOf">How far the player is: of two devices, that with more goes on. All else is no news to the other.</param>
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
        // Others play on in it whenever somebody looks. What the player does is in the points and the deeds too.
        if (pointsOf is not null) game.CloudSave.UserData.Follow(timer.EventName, texts: [key], isRestless: true);
    }

    public string DeedOf(EventPeriod? period) =>
        period is { } known ? PaidDeeds.OfDay(timer.EventName, known.Start) : timer.EventName;

    /// <returns>False, and nothing is stored, while the event is locked or does not run.</returns>
    public bool Set(T record)
    {
        if (!timer.IsEventIsUnlocked || timer.Period is not { } period) return false;
        Prefs.InOneWrite(() =>
        {
            PutAway();
            Put(record, period);
        });
        return true;
    }

    /// <summary>Changes this period's record, which is a new one if there was none.</summary>
    /// <inheritdoc cref="Set"/>
    public bool Change(Action<T> change)
    {
        var record = Current ?? new();
        change(record);
        return Set(record);
    }

    /// <summary>For a result that is paid bit by bit. Once it owes nothing, it is gone.</summary>
    public void ChangeEnded(Action<T> change) => ChangeOldest(oldest =>
    {
        change(oldest.Record);
        return oldest;
    });

    /// <param name="markPaid">Says so in the record, or a period that runs again would pay again.</param>
    public void ForgetEnded(Action<T>? markPaid = null) => ChangeOldest(oldest =>
    {
        markPaid?.Invoke(oldest.Record);
        return oldest with { IsDone = true };
    });

    /// <summary>For late news of periods that are over, also of those with which the player is done.</summary>
    /// <param name="change">Null: it has changed nothing. True: the record has something for the player again.</param>
    public void Amend(Func<T, EventPeriod, bool?> change)
    {
        var all = AllEnded();
        var isNew = false;
        foreach (var (i, one) in all.Index().Where(one => !IsRunning(one.Item.Period)).ToList())
        {
            if (change(one.Record, one.Period) is not { } hasMore) continue;
            all[i] = one with { IsDone = one.IsDone && !hasMore };
            isNew = true;
        }

        if (isNew) StoreEnded(all);
    }

    /// <summary>This period starts over. What earlier ones owe stays.</summary>
    public void Delete() => Prefs.InOneWrite(() =>
    {
        PutAway();
        Forget();
    });

    /// <summary>The record of a period that is over makes room for the next, or for the one that it had if it runs again.</summary>
    internal void PutAway()
    {
        if (Current is null && AllEnded() is var all && (Latest is not null || all.Exists(one => IsRunning(one.Period)))) StoreEnded(all);
    }

    private void Put(T record, EventPeriod period)
    {
        store.Write(keys.Record, record);
        Prefs.SetString(keys.Period, period.ToText());
        Prefs.SetInt(keys.Points, pointsOf(record));
    }

    private void Forget()
    {
        Prefs.DeleteKey(keys.Record);
        Prefs.DeleteKey(keys.Points);
    }

    private bool IsRunning(EventPeriod period) => period.Id == timer.Period?.Id;

    private bool IsOwed(EndedRecord one) => !one.IsDone && !IsRunning(one.Period) && owes(new(one.Record, one.Period));

    /// <summary>Only a clock that was wrong by so much brings days again, or a server that has not been asked yet.</summary>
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
        // A period that a tester has cut short ends when it really did.
        if (Latest is { } latest && !IsRunning(latest.Period))
            all.Add(new(latest.Record, latest.Period.Contains(timer.GetTimeNow)
                ? latest.Period with { End = timer.GetTimeNow }
                : latest.Period));
        return all;
    }

    private void ChangeOldest(Func<EndedRecord, EndedRecord> change)
    {
        var all = AllEnded();
        var place = all.FindIndex(IsOwed);
        if (place < 0) return;
        all[place] = change(all[place]);
        StoreEnded(all);
    }

    private void StoreEnded(List<EndedRecord> all) => Prefs.InOneWrite(() =>
    {
        if (Current is null)
        {
            Forget();
            if (all.Find(one => IsRunning(one.Period)) is { } again) Put(again.Record, timer.Period!.Value);
        }

        var last = KeepsLast ? all.LastOrDefault(one => !IsRunning(one.Period)) : null;
        var done = all.Where(one => !IsOwed(one) && !IsRunning(one.Period) && (one == last || MayRunAgain(one.Period)))
            .TakeLast(MostDone).ToList();
        var kept = all.Where(one => IsOwed(one) || done.Contains(one))
            .Select(one => new PeriodKeys.Entry<T>(one.Period.ToText(), one.Record, one.IsDone, pointsOf(one.Record))).ToList();
        if (kept.Count > 0) store.Write(keys.Ended, kept);
        else Prefs.DeleteKey(keys.Ended);
    });

    /// <param name="IsDone">The player has taken or seen all of it.</param>
    private sealed record EndedRecord(T Record, EventPeriod Period, bool IsDone = false);
}
