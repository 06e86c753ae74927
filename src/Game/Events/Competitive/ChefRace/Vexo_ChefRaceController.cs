/*
 * Holds the rules of the race: who takes part, how wins become progress, who is ahead and what is
 * paid. Wins enter through OnLevelWin and AddScore. UpdatePlayer and UpdateBotScore both end in
 * UpdateCarRaceUser, which counts unseen levels and notes the arrival that decides the order. As
 * soon as the player's race holds a prize, AddScore copies it to unclaimedWins, where it stays
 * until it is collected, cleared or no longer won. Table and MarkCollected look at this device's
 * race first and at that list second.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Competitive;

/// <summary>
/// Five chefs race to win 15 levels, and the first three are paid. Once the player has seen the result, the next race can start.
/// </summary>
public sealed class Vexo_ChefRaceController : StoredContest<CarRaceUser>
{
    public const int EventTarget = DBKeys.CarRaceEvent_GoalInterval;
    public const int BotCount = 4;
    public const int Podium = 3;
    public const string StartString = "Beat {0} Levels before others to win Amazing Rewards!";
    public const string LastWinClaimDate = "LastWinClaimDate_CarRace";

    public bool IsWinToday => Game.Days.IsToday(Game.SPrefs.GetString(LastWinClaimDate));

    public override int ListenerOrder => LevelListenerOrder.ChefRace;

    /// <summary>
    /// A won race with an unclaimed prize comes before any other race, even if it was won on another device. <c>base.Table</c> knows only
    /// the race on this device.
    /// </summary>
    public override Standings? Table
    {
        get
        {
            // MarkCollected checks in the same order, so the prize that is shown and the deed that
            // is settled belong to the same race.
            var own = base.Table;
            if (own is { Prize.Count: > 0 }) return own;
            return unclaimedWins.All is [var won, ..] ? UpdateRanks(won.Group, Now, isTodaysData: false) : own;
        }
    }

    /// <summary>Joining ends a little before the event does, because nobody could finish in the remaining time.</summary>
    public override bool IsOffered => base.IsOffered && (HasDataKey || Timer.EndsAt.LeftAt(Now) > MinTimeToJoin);

    public override int WinsNeeded => Table switch
    {
        null => EventTarget,
        { IsEventFinished: false } race => EventTarget - Progress(race.Player),
        _ => 0,
    };

    /// <summary>
    /// Two minutes for each level, so 30 minutes at a target of 15. A race already joined isn't
    /// bound by this, as IsOffered accepts any stored race while the event is offered.
    /// </summary>
    private static readonly TimeSpan MinTimeToJoin = TimeSpan.FromMinutes(2 * EventTarget);

    private readonly Vexo_ChefRace_Scriptable carRace_Scriptable;

    /// <summary>The won races with unclaimed prizes, from all devices.</summary>
    private readonly OpenGames<WonRace> unclaimedWins;

    public Vexo_ChefRaceController(Vexo_EventsStarterController events, Vexo_BotHandler bots, Vexo_ChefRace_Scriptable carRace_Scriptable)
        : base(events, bots, EventKeys.ChefRace, DBKeys.CarRaceDataKey, DBKeys.CarRaceScore, "CarRace HasDataKey Error:")
    {
        this.carRace_Scriptable = carRace_Scriptable;
        // The start date serves as the id of a race, which is why Remove is called with one. An
        // invalid race gets null instead.
        unclaimedWins = new(Game, EventName, "WonRaces",
            idOf: race => IsValid(race) ? race.Group.StartDate : null, claimOf: race => race.Deed);
        Game.CloudSave.UserData.Follow(EventName, texts: [LastWinClaimDate]);
        Game.Days.Remember(LastWinClaimDate);
    }

    public static int Progress(IBotData row) => Math.Min(row.Gain, EventTarget);

    public override EventsNames? GetMyName() => EventsNames.CarRaceEvent;

    public override bool IsEventRunning() => IsOffered && HasDataKey;

    public override RewardList RewardsOf(int place)
    {
        if (place is < 1 or > Podium) return [];
        var rewards = carRace_Scriptable.CarRaceRankDataList;
        // If the list is shorter than the podium, its last entry serves the remaining places: with
        // two entries, place 3 gets the second. The list must have at least one entry.
        return rewards[Math.Min(place, rewards.Count) - 1];
    }

    public override void OnLevelWin(LevelOutcome outcome)
    {
        // Compared before AddScore raises the score. At a target of 15, the 15th win still sees 14
        // and counts as progress, but a 16th doesn't.
        if (Score < EventTarget) LastAddedProgress++;
        AddScore(1);
    }

    public override void AddScore(int points) => Game.SPrefs.InOneWrite(() =>
    {
        base.AddScore(points);
        // Uses base.Table because Table may return a race won on another device, whose prize would
        // then be filed under this device's group.
        if (EventClass is not { } group || base.Table is not { IsTodaysData: true } table) return;
        // Testers can also take points away, so that the race is no longer won.
        if (table.Prize.Count > 0) unclaimedWins.Put(new(Deed, group));
        else unclaimedWins.Remove(table.StartDate);
    });

    public override void ClearDataKey() => Game.SPrefs.InOneWrite(() =>
    {
        // Comes before the base call, while the group that supplies the id is still at hand.
        if (EventClass is { } group) unclaimedWins.Remove(group.StartDate);
        base.ClearDataKey();
    });

    public override void InitializeBasicEvent() => unclaimedWins.CatchUp();

    public override void CallOff()
    {
        if (HasDataKey) ClearDataKey();
    }

    /// <summary>
    /// With the unseen levels at 0, a newly built lane starts its vehicle at the driver's full
    /// progress.
    /// </summary>
    public override void SaveDataKey() => SaveGroup(rows => rows.ForEach(row => row.LevelBeforeAnimation = 0));

    protected override EventUserClass<CarRaceUser> GenerateNewData()
    {
        // Points from an earlier race must not count in the new one.
        Game.SPrefs.SetInt(EventScoreKey, 0);
        ForgetUnreadableClaimDate();
        var hasWonToday = IsWinToday;
        var baseTimeShownToTesters = hasWonToday
            ? Events.GameTimeRecord.GetUserMinLevelPlayedTime
            : Game.GameUtilities.BotScoreIncreaseBaseTimer;
        // A player who has already claimed a prize today gets faster rivals.
        var secondsFaster = hasWonToday ? 5 : 0;
        // The upper bound is exclusive, so this gives 10 to 29 seconds, or 5 to 24 after a prize
        // today.
        var extraSeconds = Bots.Dice.Next(10 - secondsFaster, 30 - secondsFaster);
        var paces = Bots.GetBotTimersNew(BotCount, extraSeconds, minimum: 120);
        return new()
        {
            BaseTime = baseTimeShownToTesters,
            PlayTimeAtStartTime = baseTimeShownToTesters + extraSeconds,
            eventGrpUsers = [.. paces.Select(pace => Bots.GenerateBotData(new CarRaceUser(), pace))],
        };
    }

    protected override bool IsComplete(int rowCount) => rowCount == BotCount + 1;

    // There may be several races in a period, so the key contains the start of the race.
    protected override string DeedOf(EventPeriod? period, long startDate) => PaidDeeds.Of(base.DeedOf(period, startDate), $"{startDate}");

    protected override bool IsPaid(Dated<EventUserClass<CarRaceUser>> ended) =>
        Game.PaidDeeds.IsDone(DeedOf(ended.Period, ended.Record.StartDate));

    protected override void UpdateBotScore(CarRaceUser bot, long startDate, int levels)
    {
        var reach = Math.Max(bot.ReachScore, bot.StartScore + Math.Min(EventTarget, levels));
        // Derived from the rival's seconds per level, not from the clock, so the arrival is right
        // even if it is noticed much later. At 120 s and 15 levels it lies 30 minutes after the
        // start.
        var arrival = startDate + EventTarget * TimeSpan.TicksPerSecond * bot.LevelTime;
        UpdateCarRaceUser(bot, reach, arrival);
    }

    // Every win is stored at once, so the current time is that of the last win.
    protected override void UpdatePlayer(CarRaceUser player, int score) => UpdateCarRaceUser(player, score, Now.Ticks);

    /// <summary>
    /// The sort is stable: drivers still on the way share the largest value and keep the base
    /// class's order behind those who have finished.
    /// </summary>
    protected override IEnumerable<CarRaceUser> GetSortedParticipantDatas(IEnumerable<CarRaceUser> rows) =>
        base.GetSortedParticipantDatas(rows).OrderBy(row => row.FinishedDate > 0 ? row.FinishedDate : long.MaxValue);

    protected override bool IsPlaceSettled(CarRaceUser player, bool isTodaysData) => Progress(player) == EventTarget;

    /// <summary>
    /// The third arrival ends the race, even if the player is still on the way.
    /// </summary>
    protected override bool IsDecided(IReadOnlyList<CarRaceUser> rows) => GetFinishedUsersCount(rows) >= Podium;

    protected override void MarkCollected()
    {
        // Read before the deed is settled, because afterwards Table may already return another
        // race.
        var startDate = Table?.StartDate ?? 0;
        if (base.Table is { Prize.Count: > 0 }) base.MarkCollected();
        else if (unclaimedWins.All is [var won, ..]) Game.PaidDeeds.SetDeed(won.Deed, PrizeWeight);
        unclaimedWins.Remove(startDate);
        Game.SPrefs.SetString(LastWinClaimDate, Timers.Text(Now));
    }

    private bool IsValid(WonRace race) => CheckIsNotNull(race.Group) && race.Deed is not null;

    private static int GetFinishedUsersCount(IEnumerable<CarRaceUser> rows) => rows.Count(row => row.FinishedDate != 0);

    /// <summary>
    /// Runs before GenerateNewData asks IsWinToday, so that an unreadable date is gone by then. An
    /// empty text is left alone.
    /// </summary>
    private void ForgetUnreadableClaimDate()
    {
        var text = Game.SPrefs.GetString(LastWinClaimDate);
        if (text.Length == 0 || Timers.Parse(text) is not null) return;
        Game.Log.Warn($"LastWinClaimDate {text} Error: it is no date.");
        Game.SPrefs.DeleteKey(LastWinClaimDate);
    }

    private static void UpdateCarRaceUser(CarRaceUser row, int reach, long arrival)
    {
        // Needs the old ReachScore, so it comes before the assignment. Going from 4 to 6 adds 2
        // unseen levels, while losing points adds none.
        row.LevelBeforeAnimation += Math.Max(0, reach - row.ReachScore);
        row.ReachScore = reach;
        // Only the first arrival is noted. Later updates leave it alone, so further wins can't
        // worsen the driver's place.
        if (row.FinishedDate == 0 && Progress(row) == EventTarget) row.FinishedDate = arrival;
    }

    private sealed record WonRace(string Deed, EventUserClass<CarRaceUser> Group);
}
