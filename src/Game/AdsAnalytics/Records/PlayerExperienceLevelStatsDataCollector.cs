/*
 * Gathers the figures by which ValueTypes chooses the player's kind. Purchases and days go through
 * a stored record, while advertisements and minutes live in memory and start at 0. Each new
 * advertisement or minute has the kind calculated again; a purchase only counts at the next
 * calculation.
 */
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Counts purchases, days in a row, and the minutes and advertisements of this session.</summary>
public sealed partial class PlayerExperienceLevelStatsDataCollector(GameRoot game, Analytics analytics)
{
    public const string PlayerLevelExperienceDataPrefsKey = "PlayerLevelExperienceData";

    /// <summary>A copy of the current record.</summary>
    public PlayerLevelExperienceData playerLevelExperienceData => stored.Read();

    public GamePlayerValueTypeDefinderClass ValueTypes { get; } = new(game.SPrefs, analytics);

    public int numberOfAdsWatched { get; private set; }

    public int InGamePlayTimeMinutes { get; private set; }

    private readonly StoredRecord<PlayerLevelExperienceData> stored = new(game, PlayerLevelExperienceDataPrefsKey);
    private DateTime levelStartDateTime = game.Calendar.Now;

    public void OnLevelStart() => levelStartDateTime = game.Calendar.Now;

    public void OnAdsWatched()
    {
        // Raised before the calculation, which reads the count back through analytics.Experience.
        numberOfAdsWatched++;
        ValueTypes.CalculatePlayerTypeIndex();
    }

    public void OnIAPPurchased() => stored.Change(record => record.numberOfInAppPurchased++);

    public void AddInGameplayMinutes(int minutes)
    {
        InGamePlayTimeMinutes += minutes;
        ValueTypes.CalculatePlayerTypeIndex();
    }

    public void ResetData()
    {
        numberOfAdsWatched = 0;
        InGamePlayTimeMinutes = 0;
        game.SPrefs.DeleteKey(PlayerLevelExperienceDataPrefsKey);
        // The lowest kind number is stored apart from the record and would otherwise outlive the
        // figures just cleared.
        ValueTypes.ClearLastSavedCategory();
    }

    internal void Start(Life life)
    {
        // The day comes first because the days in a row can decide the kind.
        stored.Change(CountDay);
        ValueTypes.CalculatePlayerTypeIndex();
        game.Clocks.Real.Run(CountMinutes(), life);
    }

    // The stored time changes only after a whole day. Otherwise, a player who starts a little earlier every evening would never have a
    // second day counted.
    private void CountDay(PlayerLevelExperienceData record)
    {
        var now = game.Calendar.Now.AddMinutes(analytics.Figures.addMinutesTST).Ticks;
        var days = (now - (double)record.lastOpenedUniqueDayDateTime) / TimeSpan.TicksPerDay;
        if (days is >= 0 and < 1) return;
        // If the last day was counted on Monday at 20:00, Tuesday 19:00 is 0.96 days later and
        // changes nothing, and Wednesday 19:00 is 1.96 and adds a day. A gap above 2 days, or a
        // clock set back, restarts the count at 1.
        var goesOn = record.lastOpenedUniqueDayDateTime == 0 || days is >= 1 and <= 2;
        record.numberOfConsecutiveAttendDays = goesOn ? record.numberOfConsecutiveAttendDays + 1 : 1;
        record.lastOpenedUniqueDayDateTime = now;
    }

    private IEnumerable<Wait> CountMinutes()
    {
        while (true)
        {
            // Waiting first means that only full minutes are counted.
            yield return Wait.Seconds(60);
            AddInGameplayMinutes(1);
        }
    }
}
