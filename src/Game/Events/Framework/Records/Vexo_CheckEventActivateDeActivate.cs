using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Framework;

/// <summary>
/// Simple values that any event can store under its key. The score, and the mark that the player has opened the event, count only for one
/// round. The claims, the rank and the record stay. Use a <see cref="PeriodRecord{T}"/> for a record that belongs to a period.
/// </summary>
public sealed partial class Vexo_CheckEventActivateDeActivate : IEventRecords
{
    internal const string RecordSuffix = "_Record";
    private const int ClaimsPerEvent = 5;
    private const int ValuesPerClaim = 3;
    private const int DefaultGoal = 999999;

    public DateTime GetTodayDate => game.Days.Now.Date;

    private readonly GameRoot game;
    private readonly SPrefs prefs;
    private readonly EventCalendarData calendar;

    public Vexo_CheckEventActivateDeActivate(GameRoot game, EventCalendarData calendar)
    {
        this.game = game;
        prefs = game.SPrefs;
        this.calendar = calendar;
        var save = game.CloudSave.UserData;
        foreach (var key in calendar.Events.Select(one => one.EventName))
        {
            var claims = Enumerable.Range(0, ClaimsPerEvent).ToList();
            save.Follow(
                key, numbers: [$"{key}_Score", .. claims.Select(claim => ClaimKey(key, claim))], texts: [key + RecordSuffix]);
            // If only the rank or a date has changed, the player has made no progress.
            string[] dates =
                [$"{key}_LastupdateDate", $"{key}_LastRecordStoredDate", .. claims.SelectMany(claim => ClaimDateKeys(key, claim))];
            save.Follow(key, numbers: [$"{key}_Rank"], texts: dates, changesByItself: true);
        }
    }

    public WeekMonthlyEventTimer GetTimerInstance(string key) => new(game, calendar.Of(key));

    public bool IsEventUnlockedAndActive(string key) => GetTimerInstance(key).IsEventActiveAndUnlocked;

    /// <summary>The length of the current or last period, in days. 0 for an event without an end.</summary>
    public int GetEventInterval(string key) =>
        calendar.Of(key).LatestAt(game.Days.Now) is { IsEndless: false } period ? period.Days : 0;

    /// <summary>Whether a stored time, in ticks, belongs to the current round.</summary>
    public bool CheckEvent_LastupdateTime(string key, long time) => Contains(GetTimerInstance(key).Interval, time);

    /// <summary>The maximum score.</summary>
    public int GetGoal(string key) => prefs.GetInt($"{key}_Goal", DefaultGoal);

    /// <summary>Returns 0 if the event isn't running or has no points in this round.</summary>
    public int GetScore(string key) =>
        IsEventUnlockedAndActive(key) && CheckEvent_LastupdateTime(key, Ticks($"{key}_LastupdateDate")) ? prefs.GetInt($"{key}_Score") : 0;

    /// <summary>Does nothing if the event isn't running.</summary>
    public void AddScore(string key, int points) => prefs.InOneWrite(() =>
    {
        if (!IsEventUnlockedAndActive(key)) return;
        prefs.SetInt($"{key}_Score", (int)Math.Min((long)GetScore(key) + points, GetGoal(key)));
        Stamp($"{key}_LastupdateDate", GetTodayDate);
        prefs.SetString($"IsCurretlyRunning{key}", "Yes");
    });

    public void SetIsOpenOnce(string key) => prefs.InOneWrite(() =>
    {
        prefs.SetBool($"{key}_IsOpenOnce", true);
        Stamp($"{key}_IsOpenOnce_StartDate", game.Days.Now);
    });

    /// <summary>Whether the player has opened the event in this round.</summary>
    public bool CheckIsOpenOnce(string key) =>
        prefs.GetBool($"{key}_IsOpenOnce") && CheckEvent_LastupdateTime(key, Ticks($"{key}_IsOpenOnce_StartDate"));

    public int GetClaimedValue(string key, int claim) => prefs.GetInt(ClaimKey(key, claim));

    /// <summary>The day on which the claim got this value, in ticks, or 0 if it never did.</summary>
    public long GetClaimDate(string key, int claim, int value) => Ticks(ClaimDateKey(key, claim, value));

    public void SetClaimedValue(string key, int claim, int value) => prefs.InOneWrite(() =>
    {
        if (value == GetClaimedValue(key, claim)) return;
        prefs.SetInt(ClaimKey(key, claim), value);
        Stamp(ClaimDateKey(key, claim, value), GetTodayDate);
    });

    public void SetRank(string key, int rank) => prefs.SetInt($"{key}_Rank", rank);

    public void SetRecord<T>(string key, T record) => prefs.InOneWrite(() =>
    {
        Write(key + RecordSuffix, record);
        Stamp($"{key}_LastRecordStoredDate", game.Days.Now);
    });

    public T? GetRecord<T>(string key) where T : class => Read<T>(key + RecordSuffix);

    public bool HasRecord(string key) => prefs.GetString(key + RecordSuffix) != "";

    public void DeleteEventKeys(string key, bool isDeleteClaimedrewards, bool hasDeleteRecord) => prefs.InOneWrite(() =>
    {
        Delete($"{key}_Score", $"{key}_LastupdateDate", $"IsCurretlyRunning{key}");
        if (hasDeleteRecord) Delete($"{key}_StartLvl", $"{key}_LvlGrp", key + RecordSuffix, $"{key}_LastRecordStoredDate");
        if (!isDeleteClaimedrewards) return;
        Delete($"{key}_Rank");
        for (var claim = 0; claim < ClaimsPerEvent; claim++) Delete([ClaimKey(key, claim), .. ClaimDateKeys(key, claim)]);
    });

    /// <summary>Stores a record as JSON, under exactly this name.</summary>
    public void Write<T>(string name, T record) => prefs.SetRecord(name, record);

    /// <summary>Returns null if nothing is stored under this name. An unreadable record is set aside, and its event starts over.</summary>
    /// <param name="fault">The log's text for an unreadable record, instead of the usual one.</param>
    public T? Read<T>(string name, string? fault = null) where T : class => prefs.GetRecord<T>(name, fault: fault);

    internal void ForgetOpenOnce(string key) => Delete($"{key}_IsOpenOnce", $"{key}_IsOpenOnce_StartDate");

    private static bool Contains(EventPeriod? period, long ticks) => ticks > 0 && period?.Start.Ticks <= ticks && ticks < period?.End.Ticks;

    private static string ClaimKey(string key, int claim) => $"{key}_IsClaimed{claim}";

    private static string ClaimDateKey(string key, int claim, int value) => $"{ClaimKey(key, claim)}_LastClaimedDate{value}";

    private static IEnumerable<string> ClaimDateKeys(string key, int claim) =>
        Enumerable.Range(0, ValuesPerClaim).Select(value => ClaimDateKey(key, claim, value));

    private long Ticks(string name) => EventPeriod.Moment(prefs.GetString(name))?.Ticks ?? 0;

    private void Stamp(string name, DateTime time) => prefs.SetString(name, $"{time.Ticks}");

    private void Delete(params string[] names) => prefs.InOneWrite(() => Array.ForEach(names, prefs.DeleteKey));
}
