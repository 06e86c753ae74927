using Dornapel.Game.Foundation;
using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// What each record of the save has ever paid and cost, noted in the same write that says so in the record. By this, two saves that have
/// both won a level, furnished a room or taken today's gift can become one in which it counts once.
/// </summary>
public sealed class PaidDeeds(SPrefs prefs, UserData save, Days days, Timers timers)
{
    internal const string Key = "PaidDeeds";

    /// <summary>Beside the amounts of a deed: how often it was done.</summary>
    internal const string Times = nameof(Times);

    private const char Divider = '|';

    /// <summary>A season's last rewards are paid after its end, and a deed has the day of its beginning.</summary>
    private const int LongestPeriod = 31;

    /// <summary>So many older ones stay: a clock that is wrong, or a device left in a drawer, is no reason to pay again.</summary>
    private const int MostOld = 100;

    /// <summary>A text that is too long for the save is in none at all. The rest is for what another device has done.</summary>
    private const int Room = SaveRow.LongestText * 3 / 4;

    private int Oldest => OldestOn(days.Today);

    /// <summary>What the write under way pays for several deeds, each by itself. Empty when it is for one.</summary>
    public IReadOnlyList<(string Deed, RewardList Rewards)> Parts { get; private set; } = [];

    private string? name;
    private int times;

    /// <summary>One write. What it changes in the player's stocks belongs to a deed.</summary>
    /// <param name="change">Gives the deed, or null for what counts on each device by itself.</param>
    public void Keep(Func<string?> change) => prefs.InOneWrite(() =>
    {
        name = null;
        times = 1;
        Parts = [];
        var before = save.Stocks.ToDictionary(row => row.Key, AmountOf);
        if (change() is not { } deed) return;
        var all = Parse(prefs.GetString(Key));
        if (Parts.Count == 0) Note(deed, times, save.Stocks.Select(row => (row.Key, (int)Math.Round(AmountOf(row) - before[row.Key]))));
        foreach (var (part, rewards) in Parts)
            Note(part, 1, from reward in rewards
                          let stock = MyDB.StockOf(reward.SelectRewardType) ?? MyDB.TimerOf(reward.SelectRewardType)
                          where stock is not null && before.ContainsKey(stock)
                          select (stock, reward.Amount));
        List<string> old = [.. all.Keys.Where(one => DayOf(one) is > 0 and var day && day < Oldest)];
        foreach (var one in old.SkipLast(MostOld)) all.Remove(one);
        var text = JsonForms.Stored.Write(all);
        foreach (var one in all.Keys.Where(one => DayOf(one) > 0).ToList())
        {
            if (text.Length <= Room) break;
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

    /// <summary>For a mark that knows better than <see cref="OfThisWrite"/> what it marks.</summary>
    /// <param name="howOften">More than once when several things are paid together that could be claimed one by one.</param>
    public void Name(string deed, int howOften = 1)
    {
        name = deed;
        times = howOften;
    }

    /// <summary>The same for rewards that are paid together and could be claimed one by one, in any order.</summary>
    public void Name(IReadOnlyList<(string Deed, RewardList Rewards)> parts)
    {
        name = parts.Select(part => part.Deed).FirstOrDefault();
        Parts = parts;
    }

    public bool IsDone(string deed) => TimesDone(deed) > 0;

    public int TimesDone(string deed) => Parse(prefs.GetString(Key)).GetValueOrDefault(deed)?.GetValueOrDefault(Times) ?? 0;

    /// <summary>
    /// The deed of the write under way, by what it has changed so far: null when none of that follows the player. What comes once a day is
    /// another deed on each.
    /// </summary>
    public string? OfThisWrite()
    {
        var changed = save.ChangedNow();
        if (changed.Count == 0 || name is not null) return name;
        var record = changed[0].Record;
        return changed.Any(row => row.Record == record && days.IsRemembered(row.Key)) ? OfDay(record, days.Now) : record;
    }

    /// <summary>What a record pays for one day, or for a period that began on it.</summary>
    public static string OfDay(string record, DateTime start) => Of(record, $"{DateOnly.FromDateTime(start).DayNumber}");

    /// <summary>One of several deeds of a record, each of which can be done only once.</summary>
    public static string Of(string record, string deed) => $"{record}{Divider}{deed}";

    /// <summary>
    /// One save knows of something done that the other does not. The other way round it may only have forgotten what is long ago.
    /// </summary>
    internal static bool IsNews(object? save, object? other)
    {
        var known = Parse(other as string);
        return Parse(save as string).Any(deed =>
            deed.Value.GetValueOrDefault(Times) > (known.GetValueOrDefault(deed.Key)?.GetValueOrDefault(Times) ?? 0));
    }

    /// <summary>Without what can't be: it may come from anywhere.</summary>
    internal static Dictionary<string, Dictionary<string, int>> Parse(string? text) =>
        (JsonForms.Stored.Read<Dictionary<string, Dictionary<string, int>>>(text) ?? [])
            .Where(deed => deed.Value is not null).ToDictionary();

    /// <summary>The first day of which all deeds are known.</summary>
    internal static int OldestOn(DateOnly today) => today.DayNumber - LongestPeriod - Timers.Longest.Days;

    /// <summary>
    /// What the save has earned and spent since the common one, and no deed tells of, becomes two deeds of the device. So each of them only
    /// grows, like any other.
    /// </summary>
    /// <returns>False if there was nothing to add.</returns>
    internal static bool NoteOthers(IEnumerable<SaveRow> rows, Fields common, Fields save, string device)
    {
        var before = Parse(common.GetValueOrDefault(Key) as string);
        var all = Parse(save.GetValueOrDefault(Key) as string);
        var isAny = false;
        foreach (var stock in rows.Where(row => row.Way == JoinWay.Stock).Select(row => row.Key))
        {
            var told = all.Sum(deed => AmountIn(deed.Value) - AmountIn(before.GetValueOrDefault(deed.Key)));
            var rest = (save.GetValueOrDefault(stock) as int? ?? 0) - (common.GetValueOrDefault(stock) as int? ?? 0) - told;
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

    /// <summary>0 for a deed that has none.</summary>
    internal static int DayOf(string deed) => deed.Split(Divider) is [_, var day, ..] && int.TryParse(day, out var number) ? number : 0;
}
