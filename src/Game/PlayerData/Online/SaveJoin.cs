using System.Text.Json.Nodes;
using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// Makes one save of two that have grown from a common one. Each coin and booster that either side has earned or spent since then counts,
/// and each minute of free lives. Of a prize that both were paid for the same deed, such as today's gift, the better one counts, stock by
/// stock. All else belongs to the record of a feature, which goes on as it is on one side.
/// </summary>
public sealed class SaveJoin
{
    private readonly IReadOnlyList<SaveRow> rows;
    private readonly Side common;
    private readonly Side mine;
    private readonly Side theirs;
    private readonly Dictionary<string, bool> isMine;
    private readonly DateTime? now;

    private SaveJoin(IReadOnlyList<SaveRow> rows, Fields common, Fields mine, Fields theirs, DateTime? now)
    {
        this.rows = rows;
        this.now = now;
        var lastDay = now is { } moment ? DateOnly.FromDateTime(moment + Timers.Longest).DayNumber : int.MaxValue;
        this.common = new(common, null, lastDay);
        this.mine = new(mine, this.common, lastDay);
        this.theirs = new(theirs, this.common, lastDay);
        isMine = rows.GroupBy(row => row.Record).ToDictionary(record => record.Key, record => IsMine(record.Key, [.. record]));
    }

    /// <param name="common">
    /// The last save that both had. Null when none is known: the earlier of the two is taken for it. Empty when both have gone on from one
    /// that is lost: their deeds tell what it was.
    /// </param>
    /// <param name="now">
    /// What was paid for a day that is further ahead than any wait was paid under a wrong clock. Null: it is not known.
    /// </param>
    /// <returns>What both have from now on. A key that is missing is to be deleted.</returns>
    public static Fields Join(IReadOnlyList<SaveRow> rows, Fields? common, Fields mine, Fields theirs, DateTime? now = null)
    {
        var pass = SeasonPasses.LaterOf(mine, theirs);
        mine = SeasonPasses.Begin(mine, pass);
        theirs = SeasonPasses.Begin(theirs, pass);
        if (common is { Count: 0 }) common = FindCommon(rows, mine, theirs, now);
        common = common is null ? IsEarlier(mine, theirs) ? mine : theirs : SeasonPasses.Begin(common, pass);
        // Only one of them may have noticed that an event's period is over. One that was over already runs again, after a wrong clock.
        foreach (var keys in rows.Where(row => row.Way == JoinWay.Periods).Select(row => PeriodKeys.OfEnded(row.Key)))
        {
            var over = keys.EndedIn(mine).Keys.Union(keys.EndedIn(theirs).Keys).Except(keys.EndedIn(common).Keys).ToList();
            common = keys.PutAway(common, over);
            mine = keys.PutAway(mine, over);
            theirs = keys.PutAway(theirs, over);
        }

        return new SaveJoin(rows, common, mine, theirs, now).Join();
    }

    /// <summary>The level that the save's player plays next.</summary>
    public static int LevelOf(Fields save) => LevelOf(save.GetValueOrDefault(DBKeys.Level) as int? ?? 1);

    /// <summary>A new player's 0 is the first too.</summary>
    public static int LevelOf(long stored) => (int)Math.Clamp(stored, 1, SaveRow.Highest);

    /// <summary>By the level, or else by the deeds that only one of them knows.</summary>
    private static bool IsEarlier(Fields one, Fields other)
    {
        return LevelOf(one) == LevelOf(other) ? KnowsMore(other, one) && !KnowsMore(one, other) : LevelOf(one) < LevelOf(other);

        static bool KnowsMore(Fields save, Fields than) =>
            PaidDeeds.IsNews(save.GetValueOrDefault(PaidDeeds.Key), than.GetValueOrDefault(PaidDeeds.Key));
    }

    /// <summary>
    /// The stocks of the other save, as they were before the deeds that only it knows. All else counts as changed on both sides.
    /// </summary>
    private static Fields FindCommon(IReadOnlyList<SaveRow> rows, Fields mine, Fields theirs, DateTime? now)
    {
        var oldest = now is { } moment ? PaidDeeds.OldestOn(DateOnly.FromDateTime(moment)) : int.MaxValue;
        var known = PaidDeeds.Parse(mine.GetValueOrDefault(PaidDeeds.Key) as string);
        var deeds = PaidDeeds.Parse(theirs.GetValueOrDefault(PaidDeeds.Key) as string);
        var stocks = rows.Where(row => row.Way is JoinWay.Stock or JoinWay.Minutes).Select(row => row.Key);
        Fields common = new(stocks.Select(key => KeyValuePair.Create(key, theirs.GetValueOrDefault(key))));
        foreach (var (deed, paid) in deeds)
        {
            // This device may have forgotten it for its age.
            if (PaidDeeds.DayOf(deed) is > 0 and var day && day < oldest) continue;
            foreach (var (stock, amount) in paid.ToList())
            {
                paid[stock] = int.MinMagnitude(amount, known.GetValueOrDefault(deed)?.GetValueOrDefault(stock) ?? 0);
                if (common.GetValueOrDefault(stock) is int before) common[stock] = before - amount + paid[stock];
            }
        }
        common[PaidDeeds.Key] = JsonForms.Stored.Write(deeds);
        return common;
    }

    private Fields Join() => UserData.Collect(rows, row => row.Way switch
    {
        JoinWay.Stock => JoinStock(row.Key),
        JoinWay.Deeds => JoinDeeds(),
        JoinWay.Grows => Growth.Join(common[row.Key], mine[row.Key], theirs[row.Key]),
        JoinWay.Periods => JoinPeriods(row.Record, PeriodKeys.OfEnded(row.Key)),
        JoinWay.Machine => mine[row.Key],
        JoinWay.Minutes => JoinMinutes(row.Key),
        _ => (isMine[row.Record] ? mine : theirs)[row.Key],
    });

    /// <summary>What both had, and the changes of both.</summary>
    private int JoinStock(string key)
    {
        return (int)Math.Clamp((long)mine.Stock(key) + theirs.Stock(key) - common.Stock(key) - PaidTwice(key), 0, SaveRow.Highest);
    }

    /// <summary>What is left on both sides. Time that has run out on one of them is not given again.</summary>
    private object? JoinMinutes(string key)
    {
        var here = Left(mine);
        var there = Left(theirs);
        var all = here + there - Left(common) - TimeSpan.FromMinutes(PaidTwice(key));
        if (now is { } moment && all > here && all > there) return Timers.Text(moment + (all < Timers.Longest ? all : Timers.Longest));
        return here > there || (here == there && Growth.Compare(mine[key], theirs[key]) >= 0) ? mine[key] : theirs[key];

        TimeSpan Left(Side side) => Timers.Parse(side[key] as string ?? "") is { } end && end > now && end - now <= Timers.Longest
            ? end - now.Value : TimeSpan.Zero;
    }

    private int PaidTwice(string stock) => mine.New.Keys.Sum(deed => PaidTwice(deed, stock));

    /// <summary>Of what a deed has brought to a stock on both sides, or cost it, the larger amount counts. This is the other.</summary>
    private int PaidTwice(string deed, string stock)
    {
        var one = mine.New.GetValueOrDefault(deed);
        var other = theirs.New.GetValueOrDefault(deed);
        return one is null || other is null ? 0 : int.MinMagnitude(one.GetValueOrDefault(stock), other.GetValueOrDefault(stock));
    }

    private string? JoinDeeds()
    {
        var all = new Dictionary<string, Dictionary<string, int>>();
        foreach (var deed in theirs.Deeds.Keys.Union(mine.Deeds.Keys))
        {
            var before = common.Paid(deed);
            var one = mine.Paid(deed);
            var other = theirs.Paid(deed);
            var paid = one.Keys.Union(other.Keys).ToDictionary(stock => stock, stock => one.GetValueOrDefault(stock)
                + other.GetValueOrDefault(stock) - before.GetValueOrDefault(stock) - PaidTwice(deed, stock));
            // What one side has forgotten for its age does not come back to it.
            if (paid.GetValueOrDefault(PaidDeeds.Times) > 0) all[deed] = paid;
        }
        return all.Count == 0 ? null : JsonForms.Stored.Write(all);
    }

    /// <summary>Whose record goes on: who was paid more for it, or else who has changed it, or else who is further.</summary>
    private bool IsMine(string record, SaveRow[] rows)
    {
        if (record == DBKeys.Level)
        {
            var further = Growth.Compare(mine[DBKeys.LevelSetAt], theirs[DBKeys.LevelSetAt]);
            if (further == 0) further = LevelOf(mine.Save).CompareTo(LevelOf(theirs.Save));
            if (further != 0) return further > 0;
        }
        if (Array.FindAll(rows, row => !row.IsRestless) is [_, ..] some) rows = some;
        // A reward that was paid on one side would be paid again by the other's record.
        var order = (mine.PaidBy(record), HasChanged(mine)).CompareTo((theirs.PaidBy(record), HasChanged(theirs)));
        // Counts say more than texts, many of which begin with a date.
        return (order != 0 ? order : rows.OrderBy(row => row.Fresh is string)
            .Select(row => Growth.Compare(mine[row.Key], theirs[row.Key])).FirstOrDefault(further => further != 0)) >= 0;

        // One that was paid has changed, even if it looks as before: a pot that was emptied may be full again.
        bool HasChanged(Side side) => side.PaidBy(record).Times > 0 || rows.Any(row => !Equals(side[row.Key], common[row.Key]));
    }

    /// <summary>The latest record is one side's. Whatever else one of them has goes to those of periods that are over.</summary>
    private string? JoinPeriods(string record, PeriodKeys keys)
    {
        var known = keys.In(common.Save);
        var ours = keys.In(mine.Save);
        var its = keys.In(theirs.Save);
        var latest = keys.LatestIn((isMine[record] ? mine : theirs).Save)?.Period;
        var all = ours.Keys.Union(its.Keys).Where(period => period != latest).Select(period =>
        {
            var before = known.GetValueOrDefault(period);
            var one = ours.GetValueOrDefault(period);
            var other = its.GetValueOrDefault(period);
            var day = PeriodKeys.DayOf(period);
            // What was paid must not be owed any more.
            var paid = mine.TimesPaid(record, day).CompareTo(theirs.TimesPaid(record, day));
            if (paid != 0) return paid > 0 ? one : other;
            if (PeriodKeys.AreSame(other, before)) return one;
            if (PeriodKeys.AreSame(one, before)) return other;
            // One side may be done with it, and the other has gone on with it.
            return one is null || other?.Points > one.Points ? other : one;
        }).OfType<PeriodKeys.Entry<JsonNode>>().OrderBy(one => PeriodKeys.DayOf(one.Period)).ToList();
        return all.Count == 0 ? null : JsonForms.Stored.Write(all);
    }

    /// <summary>One of the saves, and what was done in it since the common one.</summary>
    private sealed class Side
    {
        public object? this[string key] => Save.GetValueOrDefault(key);

        public Fields Save { get; }

        /// <summary>What each has brought to the player's stocks, and cost them.</summary>
        public Dictionary<string, Dictionary<string, int>> Deeds { get; }

        /// <summary>What they have brought since the common save. A better prize may have come from another device too.</summary>
        public Dictionary<string, Dictionary<string, int>> New { get; } = [];

        private readonly int lastDay;

        public Side(Fields save, Side? common, int lastDay)
        {
            Save = save;
            Deeds = PaidDeeds.Parse(save.GetValueOrDefault(PaidDeeds.Key) as string);
            this.lastDay = lastDay;
            if (common is null) return;
            foreach (var (deed, paid) in Deeds)
            {
                var before = common.Paid(deed);
                var since = paid.ToDictionary(one => one.Key, one => one.Value - before.GetValueOrDefault(one.Key));
                if (since.Values.Any(amount => amount != 0)) New[deed] = since;
            }
        }

        public int Stock(string key) => this[key] as int? ?? 0;

        public Dictionary<string, int> Paid(string deed) => Deeds.GetValueOrDefault(deed) ?? [];

        /// <summary>
        /// The last day for which it paid, where it pays by the day, and how often for that since the common save. A
        /// wrong clock's says less than any other.
        /// </summary>
        public (bool IsRight, int Day, long Times) PaidBy(string record) =>
            PaidDays(record).Select(one => (one.Day <= lastDay, one.Day, one.Times)).DefaultIfEmpty().Max();

        public long TimesPaid(string record, int day) => PaidDays(record).FirstOrDefault(one => one.Day == day).Times;

        private IEnumerable<(int Day, long Times)> PaidDays(string record) =>
            from deed in New
            let times = (long)deed.Value.GetValueOrDefault(PaidDeeds.Times)
            where times > 0 && PaidDeeds.RecordOf(deed.Key) == record
            group times by PaidDeeds.DayOf(deed.Key) into day
            select (day.Key, day.Sum());
    }
}
