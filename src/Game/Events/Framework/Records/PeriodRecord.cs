using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Framework;

/// <summary>
/// What an event keeps of the player for one period. When the period is over, a record that still owes something waits in the save
/// until it is claimed, however many periods pass. Reading gives a copy: only <see cref="Change"/> and <see cref="Set"/> store.
/// </summary>
public sealed class PeriodRecord<T> where T : class, new()
{
    /// <summary>The record of the period that runs; null when it has none yet, or none runs.</summary>
    public T? Current => Latest is { } latest && IsRunning(latest.Period) ? latest.Record : null;

    /// <summary>The oldest record of a period that is over which still owes something.</summary>
    public Dated<T>? Ended => AllEnded().FirstOrDefault();

    /// <summary>The record that was stored last, also just after its period: for <c>OnPeriodEnded</c>.</summary>
    public Dated<T>? Latest => store.Read<T>(key, Fault) is { } record && EventPeriod.Parse(Prefs.GetString(PeriodKey)) is { } period
        ? new(record, period) : null;

    /// <summary>What the log says when it can't be read, in the place of the usual words.</summary>
    public string? Fault { get; set; }

    private SPrefs Prefs => game.SPrefs;

    private string PeriodKey => $"{key}_Period";

    private string EndedKey => $"{key}_Ended";

    private readonly GameRoot game;
    private readonly Vexo_CheckEventActivateDeActivate store;
    private readonly WeekMonthlyEventTimer timer;
    private readonly string key;
    private readonly Func<Dated<T>, bool> owes;

    internal PeriodRecord(
        GameRoot game, Vexo_CheckEventActivateDeActivate store, WeekMonthlyEventTimer timer, string key, Func<Dated<T>, bool> owes)
    {
        (this.game, this.store, this.timer, this.key, this.owes) = (game, store, timer, key, owes);
        game.CloudSave.UserData.FollowTexts(key, PeriodKey, EndedKey);
    }

    /// <returns>False, and nothing is stored, while the event is locked or does not run.</returns>
    public bool Set(T record)
    {
        if (!timer.IsEventIsUnlocked || timer.Period is not { } period) return false;
        Prefs.InOneWrite(() =>
        {
            PutAway();
            store.Write(key, record);
            Prefs.SetString(PeriodKey, period.ToText());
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
    public void ChangeEnded(Action<T> change) => ChangeAllEnded(all => change(all[0].Record));

    public void ForgetEnded() => ChangeAllEnded(all => all.RemoveAt(0));

    /// <summary>This period starts over. What earlier ones owe stays.</summary>
    public void Delete() => Prefs.InOneWrite(() =>
    {
        PutAway();
        Prefs.DeleteKey(key);
    });

    /// <summary>The record of a period that is over makes room for the next.</summary>
    internal void PutAway()
    {
        if (Latest is { } latest && !IsRunning(latest.Period)) StoreEnded(AllEnded());
    }

    private bool IsRunning(EventPeriod period) => period.Id == timer.Period?.Id;

    private List<Dated<T>> AllEnded()
    {
        List<Dated<T>> all =
        [
            .. from one in store.Read<List<Stored?>>(EndedKey) ?? []
               let period = EventPeriod.Parse(one?.Period)
               where period is not null && one.Record is not null
               select new Dated<T>(one.Record, period.Value),
        ];
        // A period that a tester has cut short ends when it really did.
        if (Latest is { } latest && !IsRunning(latest.Period))
            all.Add(latest.Period.End <= timer.GetTimeNow ? latest : latest with { Period = new(latest.Period.Start, timer.GetTimeNow) });
        return all.FindAll(one => owes(one));
    }

    private void ChangeAllEnded(Action<List<Dated<T>>> change)
    {
        if (AllEnded() is not { Count: > 0 } all) return;
        change(all);
        StoreEnded(all);
    }

    private void StoreEnded(List<Dated<T>> all) => Prefs.InOneWrite(() =>
    {
        if (Current is null) Prefs.DeleteKey(key);
        store.Write(EndedKey, all.Where(owes).Select(one => new Stored(one.Period.ToText(), one.Record)));
    });

    private sealed record Stored(string Period, T Record);
}
