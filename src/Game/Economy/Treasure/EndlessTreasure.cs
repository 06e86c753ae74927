using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>
/// Chains of offers that are claimed strictly in order and have no end. They run and rest in turns; a turn is counted from the moment
/// at which the home notices that the last is over, and every running one begins the chains anew.
/// </summary>
public sealed class EndlessTreasure(GameApp app, EndlessTreasureData data)
{
    public const int MaxCardShow = 6;
    public const string ChefEndlessTreasureEventStatus = nameof(ChefEndlessTreasureEventStatus);
    public const string ChefEndlessTreasureEventTimerKey = nameof(ChefEndlessTreasureEventTimerKey);
    public const string ChefEndlessTreasureEventUnlockedKey = nameof(ChefEndlessTreasureEventUnlockedKey);

    public enum State
    {
        None,
        Running,

        /// <summary>It rests.</summary>
        Finished,
    }

    /// <summary>Its row in the events' calendar. In a game without one, it is there at every level and on every day.</summary>
    public IEventTimer? weekTimer { get; set; }

    /// <summary>It runs, its time is not over, and today is one of its days.</summary>
    public bool IsOpen => IsUnlocked && GetCurrentState() == State.Running && Left > TimeSpan.Zero && weekTimer?.IsEventIsActive != false;

    /// <summary>Of the present turn.</summary>
    public DateTime? EndsAt => app.Game.Timers.End(ChefEndlessTreasureEventTimerKey);

    /// <summary>The player has not looked at it in this turn.</summary>
    public bool IsEventFreshUnlocked => !Prefs.HasKey(ChefEndlessTreasureEventUnlockedKey);

    private bool IsUnlocked => weekTimer?.IsEventIsUnlocked != false;

    private TimeSpan Left => app.Game.Timers.Left(ChefEndlessTreasureEventTimerKey);

    private SPrefs Prefs => app.Game.SPrefs;

    public State GetCurrentState() => Prefs.GetString(ChefEndlessTreasureEventStatus) switch
    {
        nameof(State.Running) => State.Running,
        nameof(State.Finished) => State.Finished,
        _ => State.None,
    };

    public void EventOpenOnce() => Prefs.SetBool(ChefEndlessTreasureEventUnlockedKey, true);

    /// <summary>Begins a running turn when there is no turn at all. True when it runs.</summary>
    public bool CheckEventStatus()
    {
        if (!IsUnlocked) return false;
        if (GetCurrentState() == State.None) Begin(State.Running, data.EventTimeInMinutes);
        var runs = GetCurrentState() == State.Running;
        Prefs.SetString(DBKeys.IsCurretlyRunningEndlessTreasureEvent, runs ? "Yes" : "No");
        return runs;
    }

    /// <summary>Ends each turn when its time is over, for as long as it is run.</summary>
    public IEnumerable<Wait> TimerRunning()
    {
        while (IsUnlocked && GetCurrentState() != State.None)
        {
            if (Left.TotalSeconds < 1) EventEnds();
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>After running it rests. After resting it waits for the next check.</summary>
    public void EventEnds()
    {
        if (GetCurrentState() == State.Running) Begin(State.Finished, data.EventHoldInMinutes);
        else Prefs.SetString(ChefEndlessTreasureEventStatus, nameof(State.None));
    }

    /// <summary>The place in the chain of the first offer that is not claimed.</summary>
    public int GetCurrentOfferCount(SidePanels panel) => Math.Max(0, Prefs.GetInt(KeyOf(panel))) % data.ChainOf(panel).Count;

    /// <param name="slot">0: the offer that can be claimed now.</param>
    public Vexo_InfinityTreasureDataByIndex OfferAt(SidePanels panel, int slot) =>
        data.ChainOf(panel)[(GetCurrentOfferCount(panel) + slot) % data.ChainOf(panel).Count];

    /// <summary>Null unless this place of the chain is the first. An advertisement that outlasts the turn is still paid.</summary>
    public Granted? Claim(SidePanels panel, int place)
    {
        var offer = OfferAt(panel, 0);
        return offer.OfferType == SaleOfferCardType.InAppPurchase
            ? app.Buy(MiscEvents.none, offer.giveRewards, IsFirst, MoveOn)
            : app.Game.Rewards.Claim(offer.giveRewards, IsFirst, MoveOn);

        bool IsFirst() => place == GetCurrentOfferCount(panel);

        void MoveOn() => Prefs.SetInt(KeyOf(panel), place + 1);
    }

    public void ResetSaleOfferData()
    {
        foreach (var panel in Enum.GetValues<SidePanels>()) Prefs.SetInt(KeyOf(panel), 0);
        Prefs.DeleteKey(ChefEndlessTreasureEventUnlockedKey);
    }

    private static string KeyOf(SidePanels panel) =>
        DBKeys.totalSaleOfferCollectedRewardCount + (panel == SidePanels.MainPanel ? "" : $"{panel}");

    private void Begin(State turn, int minutes) => Prefs.InOneWrite(() =>
    {
        Prefs.SetString(ChefEndlessTreasureEventStatus, $"{turn}");
        Prefs.SetString(DBKeys.IsCurretlyRunningEndlessTreasureEvent, turn == State.Running ? "Yes" : "No");
        app.Game.Timers.SetTimer(ChefEndlessTreasureEventTimerKey, TimeSpan.FromMinutes(minutes), asTicks: true);
        if (turn == State.Running) ResetSaleOfferData();
    });
}
