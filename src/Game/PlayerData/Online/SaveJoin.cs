using System.Text.Json.Nodes;
using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// Makes one save of two that have grown from a common one. Whoever has the higher level goes on; into his save comes what was done on
/// the other side. A record that only one side has changed is that side's. Of one that both have changed, the side that has more of it
/// keeps all of it, and what the other has earned and paid for the same is not counted: so what the save says and what was paid always
/// belong together.
/// </summary>
public sealed class SaveJoin
{
    private readonly IReadOnlyList<SaveRow> rows;
    private readonly Side common;
    private readonly Side first;
    private readonly Side second;
    private readonly Dictionary<string, bool> isFirsts;

    private SaveJoin(IReadOnlyList<SaveRow> rows, Fields common, Fields mine, Fields theirs, int lastDay)
    {
        this.rows = rows;
        var isTheirs = LevelOf(theirs) > LevelOf(mine);
        this.common = new(common, null, lastDay);
        (first, second) = (new(isTheirs ? theirs : mine, common, lastDay), new(isTheirs ? mine : theirs, common, lastDay));
        isFirsts = rows.GroupBy(row => row.Record).ToDictionary(record => record.Key, record => IsFirsts(record.Key, [.. record]));
    }

    /// <param name="common">The last save that both had. Null when none is known: the one with the lower level is taken for it.</param>
    /// <param name="now">
    /// What was paid for a day that is further ahead than any wait was paid under a wrong clock. Null: it is not known.
    /// </param>
    /// <returns>What both have from now on. A key that is missing is to be deleted.</returns>
    public static Fields Join(IReadOnlyList<SaveRow> rows, Fields? common, Fields mine, Fields theirs, DateTime? now = null)
    {
        var pass = SeasonPasses.LaterOf(mine, theirs);
        (mine, theirs) = (SeasonPasses.Begin(mine, pass), SeasonPasses.Begin(theirs, pass));
        common = common is null ? LevelOf(theirs) > LevelOf(mine) ? mine : theirs : SeasonPasses.Begin(common, pass);
        // Only one of them may have noticed that an event's period is over. One that was over already runs again, after a wrong clock.
        foreach (var keys in rows.Where(row => row.Way == JoinWay.Periods).Select(row => PeriodKeys.OfEnded(row.Key)))
        {
            var over = keys.EndedIn(mine).Keys.Union(keys.EndedIn(theirs).Keys).Except(keys.EndedIn(common).Keys).ToList();
            (common, mine, theirs) = (keys.PutAway(common, over), keys.PutAway(mine, over), keys.PutAway(theirs, over));
        }

        var lastDay = now is { } moment ? DateOnly.FromDateTime(moment + Timers.Longest).DayNumber : int.MaxValue;
        return new SaveJoin(rows, common, mine, theirs, lastDay).Join(mine);
    }

    /// <summary>The level that the save's player plays next.</summary>
    public static int LevelOf(Fields save) => LevelOf(save.GetValueOrDefault(DBKeys.Level) as int? ?? 1);

    /// <summary>A new player's 0 is the first too.</summary>
    public static int LevelOf(long stored) => (int)Math.Clamp(stored, 1, SaveRow.Highest);

    private Fields Join(Fields mine) => UserData.Collect(rows, row => row.Way switch
    {
        JoinWay.Machine => mine.GetValueOrDefault(row.Key),
        JoinWay.Stock => Stock(row.Key),
        JoinWay.Grows => Growth.Join(common.Save.GetValueOrDefault(row.Key), first.Save.GetValueOrDefault(row.Key),
            second.Save.GetValueOrDefault(row.Key)),
        JoinWay.Periods => JoinPeriods(row.Record, PeriodKeys.OfEnded(row.Key)),
        JoinWay.Deeds => JoinDeeds(),
        _ => (isFirsts[row.Record] ? first : second).Save.GetValueOrDefault(row.Key),
    });

    /// <summary>What both had, and the changes of both. Of a deed that both have done, the larger amount counts.</summary>
    private int Stock(string key)
    {
        var twice = first.New.Keys.Intersect(second.New.Keys)
            .Sum(deed => Lesser(first.New[deed].GetValueOrDefault(key), second.New[deed].GetValueOrDefault(key)));
        return (int)Math.Clamp((long)first.Stock(key) + second.Stock(key) - common.Stock(key) - twice, 0, SaveRow.Highest);
    }

    private string? JoinDeeds()
    {
        var all = new Dictionary<string, Dictionary<string, int>>();
        foreach (var deed in second.Deeds.Keys.Union(first.Deeds.Keys))
        {
            var (one, other) = (first.Deeds.GetValueOrDefault(deed), second.Deeds.GetValueOrDefault(deed));
            // What one side has forgotten for its age must not come back to it as news.
            if (first.New.ContainsKey(deed) || second.New.ContainsKey(deed) || (one is not null && other is not null))
                all[deed] = Greater(one ?? [], other ?? []);
        }
        return all.Count == 0 ? null : JsonForms.Stored.Write(all);

        static Dictionary<string, int> Greater(Dictionary<string, int> one, Dictionary<string, int> other) => one.Keys.Union(other.Keys)
            .ToDictionary(name => name, name => one.GetValueOrDefault(name) + other.GetValueOrDefault(name)
                - (int)Lesser(one.GetValueOrDefault(name), other.GetValueOrDefault(name)));
    }

    /// <summary>Costs are below 0.</summary>
    private static long Lesser(long one, long other) => Math.Abs(one) < Math.Abs(other) ? one : other;

    /// <summary>The latest record is one side's. Whatever else one of them has goes to those of periods that are over.</summary>
    private string? JoinPeriods(string record, PeriodKeys keys)
    {
        var (known, mine, its) = (keys.In(common.Save), keys.In(first.Save), keys.In(second.Save));
        var latest = keys.LatestIn((isFirsts[record] ? first : second).Save)?.Period;
        var all = mine.Keys.Union(its.Keys).Where(period => period != latest).Select(period =>
        {
            var (before, one, other) = (known.GetValueOrDefault(period), mine.GetValueOrDefault(period), its.GetValueOrDefault(period));
            var day = PeriodKeys.DayOf(period);
            // What was paid must not be owed any more.
            var paid = first.TimesPaid(record, day).CompareTo(second.TimesPaid(record, day));
            if (paid != 0) return paid > 0 ? one : other;
            if (PeriodKeys.AreSame(other, before)) return one;
            if (PeriodKeys.AreSame(one, before)) return other;
            // One side may be done with it, and the other has gone on with it.
            return one is null || other?.Points > one.Points ? other : one;
        }).OfType<PeriodKeys.Entry<JsonNode>>().OrderBy(one => PeriodKeys.DayOf(one.Period)).ToList();
        return all.Count == 0 ? null : JsonForms.Stored.Write(all);
    }

    private bool IsFirsts(string record, SaveRow[] rows)
    {
        if (record == DBKeys.Level && LevelOf(first.Save) > LevelOf(second.Save)) return true;
        if (Array.FindAll(rows, row => !row.IsRestless) is [_, ..] some) rows = some;
        // A reward that was paid on one side would be paid again by the other's record.
        var order = first.PaidBy(record).CompareTo(second.PaidBy(record));
        if (order == 0) order = HasChanged(first).CompareTo(HasChanged(second));
        if (order != 0) return order > 0;
        // Counts say more than texts, many of which begin with a date.
        return rows.OrderBy(row => row.Fresh is string)
            .Select(row => Growth.Compare(first.Save.GetValueOrDefault(row.Key), second.Save.GetValueOrDefault(row.Key)))
            .FirstOrDefault(order => order != 0) >= 0;

        // One that was paid has changed, even if it looks as before: a pot that was emptied may be full again.
        bool HasChanged(Side side) => side.PaidBy(record).Times > 0 ||
            rows.Any(row => !Equals(side.Save.GetValueOrDefault(row.Key), common.Save.GetValueOrDefault(row.Key)));
    }

    /// <summary>One of the saves, and what was done in it since the common one.</summary>
    private sealed class Side
    {
        public Fields Save { get; }

        public Dictionary<string, Dictionary<string, int>> Deeds { get; }

        public Dictionary<string, Dictionary<string, int>> New { get; } = [];

        private readonly int lastDay;

        public Side(Fields save, Fields? common, int lastDay)
        {
            (Save, Deeds, this.lastDay) = (save, PaidDeeds.Parse(save.GetValueOrDefault(PaidDeeds.Key) as string), lastDay);
            var earlier = PaidDeeds.Parse(common?.GetValueOrDefault(PaidDeeds.Key) as string);
            foreach (var (deed, entry) in Deeds)
            {
                var before = earlier.GetValueOrDefault(deed) ?? [];
                var change = entry.ToDictionary(one => one.Key, one => one.Value - before.GetValueOrDefault(one.Key));
                if (change.Values.Any(amount => amount != 0)) New[deed] = change;
            }
        }

        public int Stock(string key) => Save.GetValueOrDefault(key) as int? ?? 0;

        /// <summary>
        /// The last day for which it paid, where it pays by the day, and how often for that since the common save. A
        /// wrong clock's says less than any other.
        /// </summary>
        public (bool IsRight, int Day, long Times) PaidBy(string record) =>
            Paid(record).Select(one => (one.Day <= lastDay, one.Day, one.Times)).DefaultIfEmpty().Max();

        public long TimesPaid(string record, int day) => Paid(record).FirstOrDefault(one => one.Day == day).Times;

        private IEnumerable<(int Day, long Times)> Paid(string record) =>
            from one in New
            let times = (long)one.Value.GetValueOrDefault(PaidDeeds.Times)
            where times > 0 && PaidDeeds.RecordOf(one.Key) == record
            group times by PaidDeeds.DayOf(one.Key) into day
            select (day.Key, day.Sum());
    }
}
