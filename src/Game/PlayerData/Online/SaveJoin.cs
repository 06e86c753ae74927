using System.Text.Json.Nodes;
using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// Joins two saves that have grown from a common one. All coins, boosters and minutes of free lives that either side has earned or spent
/// since then count. If both sides were paid for the same deed, such as today's gift, only the larger amount of each kind counts.
/// Most other values belong to the record of a feature, and each record is taken whole from one side. <see cref="JoinWay"/> lists all ways.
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
        var lastPlausibleDay = now is { } moment ? DateOnly.FromDateTime(moment + Timers.Longest).DayNumber : int.MaxValue;
        this.common = new(common, null, lastPlausibleDay);
        this.mine = new(mine, this.common, lastPlausibleDay);
        this.theirs = new(theirs, this.common, lastPlausibleDay);
        isMine = rows.GroupBy(row => row.Record).ToDictionary(record => record.Key, record => IsMine(record.Key, [.. record]));
    }

    /// <param name="common">
    /// The last save that both sides had in common. If null, none is known, and the earlier of the two saves takes its place. If empty,
    /// both sides have continued from a save that is lost, which is then worked out from their deeds.
    /// </param>
    /// <param name="now">
    /// The current time, or null if it is not known. Anything paid for a day further ahead than the longest timer was paid under a wrong
    /// clock.
    /// </param>
    /// <returns>The save that both sides have from now on. Keys that it lacks are to be deleted.</returns>
    public static Fields Join(IReadOnlyList<SaveRow> rows, Fields? common, Fields mine, Fields theirs, DateTime? now = null)
    {
        var pass = SeasonPasses.LaterOf(mine, theirs);
        mine = SeasonPasses.Begin(mine, pass);
        theirs = SeasonPasses.Begin(theirs, pass);
        if (common is { Count: 0 }) common = FindCommon(rows, mine, theirs, now);
        if (common is null) common = IsEarlier(mine, theirs) ? mine : theirs;
        else common = SeasonPasses.Begin(common, pass);

        // If only one side has noticed that an event's period is over, the period is moved to the ended ones in all three saves. A period
        // that was already over in the common save may run again after a wrong clock, so it is not moved.
        foreach (var keys in rows.Where(row => row.Way == JoinWay.Periods).Select(row => PeriodKeys.OfEnded(row.Key)))
        {
            var endedPeriods = keys.EndedIn(mine).Keys.Union(keys.EndedIn(theirs).Keys).Except(keys.EndedIn(common).Keys).ToList();
            common = keys.PutAway(common, endedPeriods);
            mine = keys.PutAway(mine, endedPeriods);
            theirs = keys.PutAway(theirs, endedPeriods);
        }

        return new SaveJoin(rows, common, mine, theirs, now).Join();
    }

    /// <summary>The next level that the save's player will play.</summary>
    public static int LevelOf(Fields save) => LevelOf(save.GetValueOrDefault(DBKeys.Level) as int? ?? 1);

    /// <summary>The level for a stored number. New players have a stored level of 0, which also means the first level.</summary>
    public static int LevelOf(long stored) => (int)Math.Clamp(stored, 1, SaveRow.Highest);

    /// <summary>
    /// Whether the first save is earlier: it has a lower level, or the same level while only the other save has new deeds.
    /// </summary>
    private static bool IsEarlier(Fields one, Fields other)
    {
        if (LevelOf(one) != LevelOf(other)) return LevelOf(one) < LevelOf(other);
        return KnowsMore(other, one) && !KnowsMore(one, other);

        static bool KnowsMore(Fields save, Fields than) =>
            PaidDeeds.IsNews(save.GetValueOrDefault(PaidDeeds.Key), than.GetValueOrDefault(PaidDeeds.Key));
    }

    /// <summary>
    /// Works out the lost common save: the other side's stocks, without the amounts of deeds that only that side knows. All else counts as
    /// changed.
    /// </summary>
    private static Fields FindCommon(IReadOnlyList<SaveRow> rows, Fields mine, Fields theirs, DateTime? now)
    {
        var oldest = now is { } moment ? PaidDeeds.OldestOn(DateOnly.FromDateTime(moment)) : 0;
        var myDeeds = PaidDeeds.Parse(mine.GetValueOrDefault(PaidDeeds.Key) as string);
        var theirDeeds = PaidDeeds.Parse(theirs.GetValueOrDefault(PaidDeeds.Key) as string);
        var stocks = rows.Where(row => row.Way is JoinWay.Stock or JoinWay.Minutes).Select(row => row.Key);
        Fields common = new(stocks.Select(key => KeyValuePair.Create(key, theirs.GetValueOrDefault(key))));
        foreach (var (deed, paid) in theirDeeds)
        {
            var day = PaidDeeds.DayOf(deed);
            // A deed this old counts as known to both sides, because this device may have dropped it.
            if (day > 0 && day < oldest) continue;
            foreach (var (stock, amount) in paid.ToList())
            {
                paid[stock] = int.MinMagnitude(amount, myDeeds.GetValueOrDefault(deed)?.GetValueOrDefault(stock) ?? 0);
                var onlyTheirs = amount - paid[stock];
                if (common.GetValueOrDefault(stock) is int before) common[stock] = before - onlyTheirs;
                else if (Timers.Parse(common.GetValueOrDefault(stock) as string ?? "") is { } end && end > now)
                    common[stock] = Timers.Text(end - TimeSpan.FromMinutes(Math.Clamp(onlyTheirs, 0, Timers.Longest.TotalMinutes)));
            }
        }
        // Only the amounts that both sides know are left in these deeds.
        common[PaidDeeds.Key] = JsonForms.Stored.Write(theirDeeds);
        return common;
    }

    private Fields Join() => UserData.Collect(rows, row => row.Way switch
    {
        JoinWay.Stock => JoinStock(row.Key),
        JoinWay.Deeds => JoinDeeds(),
        JoinWay.Grows => StoredValues.Join(common[row.Key], mine[row.Key], theirs[row.Key]),
        JoinWay.Periods => JoinPeriods(row.Record, PeriodKeys.OfEnded(row.Key)),
        JoinWay.PerDevice => mine[row.Key],
        JoinWay.Minutes => JoinMinutes(row.Key),
        _ => (isMine[row.Record] ? mine : theirs)[row.Key],
    });

    /// <summary>Adds the changes of both sides to the common stock.</summary>
    private int JoinStock(string key)
    {
        return (int)Math.Clamp((long)mine.Stock(key) + theirs.Stock(key) - common.Stock(key) - PaidTwice(key), 0, SaveRow.Highest);
    }

    /// <summary>Adds the time gained on both sides to the common time left. Gained time that has already run out doesn't count.</summary>
    private object? JoinMinutes(string key)
    {
        var here = TimeLeft(mine);
        var there = TimeLeft(theirs);
        var all = here + there - TimeLeft(common) - TimeSpan.FromMinutes(PaidTwice(key));
        var haveBothGained = all > here && all > there;
        if (haveBothGained && now is { } moment)
        {
            var timeLeft = all < Timers.Longest ? all : Timers.Longest;
            return Timers.Text(moment + timeLeft);
        }

        if (here != there) return here > there ? mine[key] : theirs[key];
        return StoredValues.Compare(mine[key], theirs[key]) >= 0 ? mine[key] : theirs[key];

        TimeSpan TimeLeft(Side side) => Timers.Parse(side[key] as string ?? "") is { } end && end > now && end - now <= Timers.Longest
            ? end - now.Value : TimeSpan.Zero;
    }

    private int PaidTwice(string stock) => mine.NewDeeds.Keys.Sum(deed => PaidTwice(deed, stock));

    /// <summary>
    /// The smaller of the two amounts that both sides have noted for the same deed. Callers subtract it, so that only the larger counts.
    /// </summary>
    private int PaidTwice(string deed, string stock)
    {
        var one = mine.NewDeeds.GetValueOrDefault(deed);
        var other = theirs.NewDeeds.GetValueOrDefault(deed);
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
            // A deed that one side has dropped for its age is not restored.
            if (paid.GetValueOrDefault(PaidDeeds.Times) > 0) all[deed] = paid;
        }
        return all.Count == 0 ? null : JsonForms.Stored.Write(all);
    }

    /// <summary>
    /// Whether a record is taken from my side. The side that was paid more recently for the record wins, then the side that has changed it,
    /// then the side that has more progress.
    /// </summary>
    private bool IsMine(string record, SaveRow[] rows)
    {
        if (record == DBKeys.Level)
        {
            // The level that a tester has set most recently wins, even if it is lower.
            var byTimeOfSetting = StoredValues.Compare(mine[DBKeys.LevelSetAt], theirs[DBKeys.LevelSetAt]);
            if (byTimeOfSetting != 0) return byTimeOfSetting > 0;
            var byLevel = LevelOf(mine.Save).CompareTo(LevelOf(theirs.Save));
            if (byLevel != 0) return byLevel > 0;
        }
        // Rows that change by themselves count only if the record has no others.
        var playersRows = Array.FindAll(rows, row => !row.ChangesByItself);
        if (playersRows.Length > 0) rows = playersRows;
        // Payments come first. Otherwise a reward that was paid on one side could be claimed again from the other side's record.
        var order = (mine.PaidBy(record), HasChanged(mine)).CompareTo((theirs.PaidBy(record), HasChanged(theirs)));
        if (order != 0) return order > 0;

        // Numbers are compared before texts, because many texts start with a date, which says little about progress.
        var firstDifference = rows.OrderBy(row => row.Fresh is string)
            .Select(row => StoredValues.Compare(mine[row.Key], theirs[row.Key])).FirstOrDefault(difference => difference != 0);
        return firstDifference >= 0;

        // A record that has paid counts as changed even if it looks the same: a pot that was emptied may be full again.
        bool HasChanged(Side side) => side.PaidBy(record).Times > 0 || rows.Any(row => !Equals(side[row.Key], common[row.Key]));
    }

    /// <summary>
    /// The list of ended periods: all that either side knows, except the latest, whose record is taken whole from one side.
    /// </summary>
    private string? JoinPeriods(string record, PeriodKeys keys)
    {
        var commonPeriods = keys.In(common.Save);
        var myPeriods = keys.In(mine.Save);
        var theirPeriods = keys.In(theirs.Save);
        var latest = keys.LatestIn((isMine[record] ? mine : theirs).Save)?.Period;
        var all = myPeriods.Keys.Union(theirPeriods.Keys).Where(period => period != latest).Select(period =>
        {
            var before = commonPeriods.GetValueOrDefault(period);
            var one = myPeriods.GetValueOrDefault(period);
            var other = theirPeriods.GetValueOrDefault(period);
            var day = PeriodKeys.DayOf(period);
            // A reward that was paid on one side must not be owed by the result.
            var paid = mine.TimesPaid(record, day).CompareTo(theirs.TimesPaid(record, day));
            if (paid != 0) return paid > 0 ? one : other;
            if (PeriodKeys.AreSame(other, before)) return one;
            if (PeriodKeys.AreSame(one, before)) return other;
            // Both sides have changed the period. The side with more points wins.
            return one is null || other?.Points > one.Points ? other : one;
        }).OfType<PeriodKeys.Entry<JsonNode>>().OrderBy(one => PeriodKeys.DayOf(one.Period)).ToList();
        return all.Count == 0 ? null : JsonForms.Stored.Write(all);
    }

    /// <summary>One of the three saves, with the deeds done since the common one.</summary>
    private sealed class Side
    {
        public object? this[string key] => Save.GetValueOrDefault(key);

        public Fields Save { get; }

        /// <summary>The amounts that each deed has paid and cost.</summary>
        public Dictionary<string, Dictionary<string, int>> Deeds { get; }

        /// <summary>
        /// The amounts that each deed has paid and cost since the common save. Deeds from before it are included if their amounts
        /// have changed since.
        /// </summary>
        public Dictionary<string, Dictionary<string, int>> NewDeeds { get; } = [];

        private readonly int lastPlausibleDay;

        public Side(Fields save, Side? common, int lastPlausibleDay)
        {
            Save = save;
            Deeds = PaidDeeds.Parse(save.GetValueOrDefault(PaidDeeds.Key) as string);
            this.lastPlausibleDay = lastPlausibleDay;
            if (common is null) return;
            foreach (var (deed, paid) in Deeds)
            {
                var before = common.Paid(deed);
                var since = paid.ToDictionary(one => one.Key, one => one.Value - before.GetValueOrDefault(one.Key));
                if (since.Values.Any(amount => amount != 0)) NewDeeds[deed] = since;
            }
        }

        public int Stock(string key) => this[key] as int? ?? 0;

        public Dictionary<string, int> Paid(string deed) => Deeds.GetValueOrDefault(deed) ?? [];

        /// <summary>
        /// The last day for which the record has paid, and how often it has paid for that day since the common save. A day from a
        /// wrong clock counts less than any other.
        /// </summary>
        public (bool IsPlausible, int Day, long Times) PaidBy(string record) =>
            PaidDays(record).Select(one => (one.Day <= lastPlausibleDay, one.Day, one.Times)).DefaultIfEmpty().Max();

        public long TimesPaid(string record, int day) => PaidDays(record).FirstOrDefault(one => one.Day == day).Times;

        private IEnumerable<(int Day, long Times)> PaidDays(string record) =>
            from deed in NewDeeds
            let times = (long)deed.Value.GetValueOrDefault(PaidDeeds.Times)
            where times > 0 && PaidDeeds.RecordOf(deed.Key) == record
            group times by PaidDeeds.DayOf(deed.Key) into day
            select (day.Key, day.Sum());
    }
}
