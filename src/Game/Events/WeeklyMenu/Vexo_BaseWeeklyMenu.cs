using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>
/// A weekday's challenge. Won levels count for a set time after midnight, and the reward can be claimed until the end of the day.
/// </summary>
public sealed class Vexo_BaseWeeklyMenu
{
    public Vexo_WeeklyMenuData weeklyEventData { get; }

    public Vexo_WeeklyMenuPlayerDataPrefs PlayerData =>
        menu.Events.Store.Read<Vexo_WeeklyMenuPlayerDataPrefs>(weeklyEventData.Prefs_Key) ?? new();

    public WeeklyEventState weeklyEventState =>
        !IsDue || !IsRecordOfToday ? WeeklyEventState.NOT_ACTIVE
        : game.Days.Now <= ProgressEnd ? WeeklyEventState.ACTIVE_PROGRESS_COLLECTION_PERIOD
        : WeeklyEventState.ACTIVE_REWARD_COLLECTION_PERIOD;

    /// <summary>The time until which today's levels count.</summary>
    public DateTime ProgressEnd
    {
        get
        {
            var startOfToday = game.Days.Tomorrow.AddDays(-1);
            return startOfToday.AddMinutes(weeklyEventData.GetEventRunTimeInMinutes());
        }
    }

    /// <summary>The progress of the last won level, until the home screen has shown it.</summary>
    public int LastAddedProgress { get; private set; }

    /// <summary>Whether the challenge has begun in this session and its panel hasn't been opened yet.</summary>
    public bool IsNewEventStarted { get; set; }

    public bool CanCollectRewards => IsEventRunning() && UISetData.CanClaimReward;

    public bool AreRewardsClaimed => PlayerData.isEventRewardCollected;

    /// <summary>Whether a win would add progress now.</summary>
    public bool IsCounting => CanCollectProgress() && !AreRewardsClaimed;

    public Vexo_WeeklyMenuUISetData UISetData =>
        new(GetMyName(), PlayerData.currentEventProgress, Week.TargetCount, AreRewardsClaimed, Week.Rewards);

    /// <summary>Only two of the seven challenges count wins. A single level may be enough for any of the others.</summary>
    internal int WinsNeeded => GetMyName() is EventsNames.Vexo_StreakTuesday or EventsNames.Vexo_SuperStarSaturday
        ? Week.TargetCount - PlayerData.currentEventProgress
        : 1;

    internal Vexo_WeekTargetRewardData Week => weeklyEventData.GetWeekTargetRewardData();

    private bool IsDue => game.Days.Today.DayOfWeek == weeklyEventData.StartAtTheDay && menu.Timer.IsEventActiveAndUnlocked;

    private bool IsRecordOfToday => game.Days.IsToday(PlayerData.lastEventParticipatedDay);

    private readonly GameRoot game;
    private readonly Vexo_LevelPlayInfoData play;
    private readonly Vexo_WeeklyMenuManager menu;

    /// <summary>The progress counted at the moment of the win. Null if the level didn't count.</summary>
    private int? countedAtWin;

    internal Vexo_BaseWeeklyMenu(Vexo_WeeklyMenuManager menu, Vexo_WeeklyMenuData data)
    {
        game = menu.Game;
        play = menu.Events.App.InGameEventsHandler.PlayInfo;
        this.menu = menu;
        weeklyEventData = data;
        game.CloudSave.UserData.FollowTexts(data.Prefs_Key);
        game.Days.Remember(data.Prefs_Key);
    }

    public EventsNames GetMyName() => weeklyEventData.EventsNames;

    public bool IsEventRunning() => weeklyEventState != WeeklyEventState.NOT_ACTIVE;

    public bool CanCollectProgress() => weeklyEventState == WeeklyEventState.ACTIVE_PROGRESS_COLLECTION_PERIOD;

    /// <summary>
    /// Enters the player once on the challenge's day. On any other day, an unclaimed reward expires: it is marked as claimed, but not paid.
    /// </summary>
    public void OnInitializeWeeklyEvent()
    {
        if (IsRecordOfToday) return;
        LastAddedProgress = 0;
        IsNewEventStarted = IsDue;
        if (IsDue)
        {
            Store(new()
            {
                eventName = GetMyName(),
                participationCount = PlayerData.participationCount + 1,
                lastEventParticipatedDay = Timers.Text(game.Days.Now),
            });
        }
        else ClaimRewards();
    }

    /// <summary>Marks the reward as claimed, if there is one. The caller grants it.</summary>
    public void ClaimRewards()
    {
        if (!UISetData.CanClaimReward) return;
        LastAddedProgress = 0;
        Store(PlayerData with { isEventRewardCollected = true });
    }

    /// <summary>The progress that the current level would add if it were won now.</summary>
    public int FetchEventProgress() => !CanCollectProgress() ? 0 : GetMyName() switch
    {
        EventsNames.Vexo_RocketFireMonday => play.FlyingWhiskCreated, // propellers
        EventsNames.Vexo_BlastingBombWednesday => play.BombCreated,
        EventsNames.Vexo_MovesThursday => play.MovesLeftAfterWin,
        EventsNames.Vexo_RainbowFriday => play.MagicBowls, // rainbows
        EventsNames.Vexo_ExtraComboSunday => play.TwoBombCombos,
        _ => 1,
    };

    public void OnLevelWin()
    {
        if (!IsCounting) return;
        var progress = FetchEventProgress();
        countedAtWin = progress;
        LastAddedProgress = progress;
        AddProgress(progress);
    }

    public void OnLevelLose()
    {
        if (IsCounting && GetMyName() == EventsNames.Vexo_StreakTuesday) Store(PlayerData with { currentEventProgress = 0 });
    }

    public void ClearLastAddedProgressData() => LastAddedProgress = 0;

    /// <summary>Changes the progress for testers. Subtracting more than was added last removes all progress.</summary>
    public void AddCheatProgress(int progress)
    {
        var isBelowZero = LastAddedProgress + progress < 0 || PlayerData.currentEventProgress + progress < 0;
        LastAddedProgress = isBelowZero ? 0 : LastAddedProgress + progress;
        AddProgress(isBelowZero ? -PlayerData.currentEventProgress : progress);
    }

    /// <summary>Resets the progress for testers.</summary>
    public void ResetEvent()
    {
        LastAddedProgress = 0;
        Store(PlayerData with { currentEventProgress = 0, isEventRewardCollected = false });
    }

    /// <summary>Adds the progress that was made after the win, while the board came to rest.</summary>
    internal void OnFireworksEnded()
    {
        if (countedAtWin is not { } counted) return;
        countedAtWin = null;
        var lateProgress = FetchEventProgress() - counted;
        if (lateProgress <= 0 || !IsCounting) return;
        LastAddedProgress += lateProgress;
        AddProgress(lateProgress);
    }

    private void AddProgress(int progress) => Store(PlayerData with { currentEventProgress = PlayerData.currentEventProgress + progress });

    private void Store(Vexo_WeeklyMenuPlayerDataPrefs data)
    {
        menu.Events.Store.Write(weeklyEventData.Prefs_Key, data);
        game.SPrefs.AfterWrite(menu.onWeeklyEventStateChanged.Raise);
    }
}
