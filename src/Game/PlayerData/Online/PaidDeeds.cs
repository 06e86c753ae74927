using Dornapel.Game.Foundation;
using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// Remembers what each deed has paid and cost. A deed is anything that changes what the player owns, such as winning a level, furnishing a
/// room or claiming today's gift. It is noted in the same write as its payment. So when two saves are joined that both contain a deed, it
/// counts only once.
/// </summary>
public sealed class PaidDeeds(SPrefs prefs, UserData save, Days days, Timers timers)
{
    internal const string Key = "PaidDeeds";

    /// <summary>The entry, beside a deed's amounts, that says how often it was done.</summary>
    internal const string Times = nameof(Times);

    private const char Divider = '|';

    /// <summary>The longest period of an event, in days. A deed has the day of its period's start, and may be paid after the end.</summary>
    private const int MaxPeriodDays = 31;

    /// <summary>
    /// At most this many deeds from before <see cref="Oldest"/> are kept. A wrong clock, or a device that was not used for months, must not
    /// pay them again.
    /// </summary>
    private const int MaxOldDeeds = 100;

    /// <summary>
    /// The maximum length of the stored text. A save leaves out texts that are too long, and the deeds of other devices need room too.
    /// </summary>
    private const int MaxLength = SaveRow.MaxTextLength * 3 / 4;

    private int Oldest => OldestOn(days.Today);

    /// <summary>The deeds that the current write pays for, if there are several. Empty for a single deed.</summary>
    public IReadOnlyList<(string Deed, RewardList Rewards)> Parts { get; private set; } = [];

    private string? givenDeed;
    private int times;

    /// <summary>Runs a change in one write, and notes its changes to the player's stocks under a deed.</summary>
    /// <param name="change">Returns the deed, or null for a payment that counts on each device separately.</param>
    public void Keep(Func<string?> change) => prefs.InOneWrite(() =>
    {
        // The change may set these with SetDeed.
        givenDeed = null;
        times = 1;
        Parts = [];
        var before = save.Stocks.ToDictionary(row => row.Key, AmountOf);
        var deed = change();
        if (deed is null) return;
        var all = Parse(prefs.GetString(Key));
        if (Parts.Count == 0)
        {
            var changes = save.Stocks.Select(row => (row.Key, (int)Math.Round(AmountOf(row) - before[row.Key])));
            Note(deed, times, changes);
        }
        foreach (var (part, rewards) in Parts)
        {
            var changes =
                from reward in rewards
                let stock = MyDB.StockKeyOf(reward.SelectRewardType) ?? MyDB.TimerOf(reward.SelectRewardType)
                where stock is not null && before.ContainsKey(stock)
                select (stock, reward.Amount);
            Note(part, howOften: 1, changes);
        }

        List<string> old = [.. all.Keys.Where(one => DayOf(one) > 0 && DayOf(one) < Oldest)];
        foreach (var one in old.SkipLast(MaxOldDeeds)) all.Remove(one);

        // If the text is too long, drops deeds from the oldest on. Those without a day stay.
        var text = JsonForms.Stored.Write(all);
        foreach (var one in all.Keys.Where(one => DayOf(one) > 0).ToList())
        {
            if (text.Length <= MaxLength) break;
            all.Remove(one);
            text = JsonForms.Stored.Write(all);
        }
        prefs.SetString(Key, text);

        double AmountOf(SaveRow row) => row.Way == JoinWay.Minutes ? timers.Left(row.Key).TotalMinutes : prefs.GetInt(row.Key);

        void Note(string done, int howOften, IEnumerable<(string Stock, int Amount)> changes)
        {
            if (!all.TryGetValue(done, out var entry)) all[done] = entry = [];
            entry[Times] = entry.GetValueOrDefault(Times) + howOften;
            foreach (var (stock, amount) in changes)
                if (amount != 0) entry[stock] = entry.GetValueOrDefault(stock) + amount;
        }
    });

    /// <summary>Sets the deed of the current write, where <see cref="OfThisWrite"/> can't find it.</summary>
    /// <param name="howOften">More than 1 when several rewards are paid together that could be claimed one by one.</param>
    public void SetDeed(string deed, int howOften = 1)
    {
        givenDeed = deed;
        times = howOften;
    }

    /// <summary>
    /// Sets the deeds of a write that pays several different rewards, which could also be claimed one by one and in any order.
    /// </summary>
    public void SetDeed(IReadOnlyList<(string Deed, RewardList Rewards)> parts)
    {
        // Each part is noted separately. This only shows that the write has a deed.
        givenDeed = parts.Select(part => part.Deed).FirstOrDefault();
        Parts = parts;
    }

    public bool IsDone(string deed) => TimesDone(deed) > 0;

    public int TimesDone(string deed) => Parse(prefs.GetString(Key)).GetValueOrDefault(deed)?.GetValueOrDefault(Times) ?? 0;

    /// <summary>
    /// Returns the deed of the current write: the one that was set, or else the record that the write has changed so far. Null if there is
    /// neither. A daily reward is a separate deed on each day.
    /// </summary>
    public string? OfThisWrite()
    {
        var changed = save.ChangedNow();
        if (givenDeed is not null) return givenDeed;
        if (changed.Count == 0) return null;
        var record = changed[0].Record;
        return changed.Any(row => row.Record == record && days.IsRemembered(row.Key)) ? OfDay(record, days.Now) : record;
    }

    /// <summary>The deed of a record on one day, or in a period that started on that day.</summary>
    public static string OfDay(string record, DateTime start) => Of(record, $"{DateOnly.FromDateTime(start).DayNumber}");

    /// <summary>One of several deeds of a record, each of which can be done only once.</summary>
    public static string Of(string record, string deed) => $"{record}{Divider}{deed}";

    /// <summary>
    /// Whether a save's deeds include any that are new to the other save. Deeds that only the other save has don't count, because this one
    /// may have dropped them for their age.
    /// </summary>
    internal static bool IsNews(object? deeds, object? otherDeeds)
    {
        var known = Parse(otherDeeds as string);
        return Parse(deeds as string).Any(deed =>
            deed.Value.GetValueOrDefault(Times) > (known.GetValueOrDefault(deed.Key)?.GetValueOrDefault(Times) ?? 0));
    }

    /// <summary>Reads the stored deeds and skips invalid ones, because the text may come from anywhere.</summary>
    internal static Dictionary<string, Dictionary<string, int>> Parse(string? text) =>
        (JsonForms.Stored.Read<Dictionary<string, Dictionary<string, int>>>(text) ?? [])
            .Where(deed => deed.Value is not null).ToDictionary();

    /// <summary>The first day whose deeds are all still known.</summary>
    internal static int OldestOn(DateOnly today) => today.DayNumber - MaxPeriodDays - Timers.Longest.Days;

    /// <summary>
    /// Finds what the save has earned or spent without a deed since the common save, and adds it to two deeds of the device: one for
    /// earnings and one for costs. Each of the two only grows, like any other deed.
    /// </summary>
    /// <returns>False if there was nothing to add.</returns>
    internal static bool AddMissingDeeds(IEnumerable<SaveRow> rows, Fields common, Fields save, string device)
    {
        var before = Parse(common.GetValueOrDefault(Key) as string);
        var all = Parse(save.GetValueOrDefault(Key) as string);
        var isAny = false;
        foreach (var stock in rows.Where(row => row.Way == JoinWay.Stock).Select(row => row.Key))
        {
            var noted = all.Sum(deed => AmountIn(deed.Value) - AmountIn(before.GetValueOrDefault(deed.Key)));
            var rest = (save.GetValueOrDefault(stock) as int? ?? 0) - (common.GetValueOrDefault(stock) as int? ?? 0) - noted;
            if (rest == 0) continue;
            var name = Of(Of("Others", rest > 0 ? "earned" : "spent"), device);
            if (!all.TryGetValue(name, out var entry)) all[name] = entry = [];
            entry[stock] = AmountIn(entry) + rest;
            entry[Times] = entry.GetValueOrDefault(Times) + 1;
            isAny = true;

            int AmountIn(Dictionary<string, int>? deed) => deed?.GetValueOrDefault(stock) ?? 0;
        }
        if (isAny) save[Key] = JsonForms.Stored.Write(all);
        return isAny;
    }

    internal static string RecordOf(string deed) => deed.Split(Divider)[0];

    /// <summary>The day of a deed. 0 when it has none.</summary>
    internal static int DayOf(string deed) => deed.Split(Divider) is [_, var day, ..] && int.TryParse(day, out var number) ? number : 0;
}
