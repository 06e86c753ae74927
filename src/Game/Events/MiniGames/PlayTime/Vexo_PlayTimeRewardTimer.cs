using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>
/// Counts the seconds in which the player is active. Steps and claims last until the game is closed; only the player's best result is
/// stored.
/// </summary>
public sealed class Vexo_PlayTimeRewardTimer : Vexo_IBasicEvent
{
    /// <summary>The seconds after a press for which the player counts as active.</summary>
    private const double IdleMaxTimeDuration = 60;

    /// <summary>Raised for each second played, with the seconds left until the next step.</summary>
    public Signal<int> OnTimerTick { get; }

    /// <summary>Raised when a step is reached, with its number.</summary>
    public Signal<int> OnTimerCompleted { get; }

    public Signal OnAllTargetReach { get; }

    public Vexo_TargetAndRewardSO myTargetAndRewardData { get; }

    public int GetTotalSteps => myTargetAndRewardData.Goals.Count;

    /// <summary>The number of steps reached.</summary>
    public int GetUserCurrentStep { get; private set; }

    public bool isAllTargetReached => GetUserCurrentStep >= GetTotalSteps;

    public bool isRunningEvent => currentTimer is not null;

    public bool HaveItemToCollect => GetUserCurrentStep != claimedRewardFor.Count;

    public int GetTotalMinutesPlayed => secondsPlayed / 60;

    /// <summary>The seconds left until the next step.</summary>
    public int remaningSeconds => isAllTargetReached ? 0 : SecondsOf(GetUserCurrentStep + 1) - secondsPlayed;

    /// <summary>The progress towards the next step, from 0 to 1.</summary>
    public float GetFillAmount =>
        isAllTargetReached ? 0 : 1 - (float)remaningSeconds / (SecondsOf(GetUserCurrentStep + 1) - SecondsOf(GetUserCurrentStep));

    /// <summary>The highest goal that was ever reached, in minutes.</summary>
    public int Best => Game.SPrefs.GetInt(DBKeys.onlineRewardHighestStreak);

    public override bool HasClaimAvailable => HaveItemToCollect;

    // Keeps the rewards out of the inbox, because the next start of the game would clear them.
    protected override EventStatus Status => EventStatus.notRunning;

    private Clock Clock => Game.Clocks.Real;

    /// <summary>Whether the player counts as active.</summary>
    private bool isClick => Clock.Now <= activeUntil;

    private readonly HashSet<int> claimedRewardFor = [];
    private Routine? currentTimer;
    private int secondsPlayed;

    /// <summary>The time from which seconds count as played.</summary>
    private double resetTime;

    private double activeUntil;

    public Vexo_PlayTimeRewardTimer(Vexo_EventsStarterController events, Vexo_TargetAndRewardSO data) : base(events, EventKeys.PlayTime)
    {
        myTargetAndRewardData = data;
        resetTime = Clock.Now;
        OnTimerTick = new(Game.Log, nameof(OnTimerTick));
        OnTimerCompleted = new(Game.Log, nameof(OnTimerCompleted));
        OnAllTargetReach = new(Game.Log, nameof(OnAllTargetReach));
    }

    public void Touch() => activeUntil = Clock.Now + IdleMaxTimeDuration;

    /// <summary>
    /// Starts to count the seconds of play, unless the count is already running. The time since the game's start or the last reset counts
    /// as played.
    /// </summary>
    public void SetUpTimer()
    {
        if (isRunningEvent) return;
        currentTimer = Clock.Run(Count(), Events.App.Life);
        AddSeconds((int)(Clock.Now - resetTime));
    }

    public bool IsRewardIsClaimed(int step) => claimedRewardFor.Contains(step);

    /// <summary>Pays the reward of a step. Returns null if the step isn't reached, or if its reward is already claimed.</summary>
    public Granted? ClaimedReward(int step) => Game.Rewards.Claim(
        myTargetAndRewardData.Goals[step - 1].Reward,
        isDue: () => step <= GetUserCurrentStep && !IsRewardIsClaimed(step),
        mark: () => claimedRewardFor.Add(step));

    /// <summary>For testers and scenes: completes the next step.</summary>
    public void IncreaseCurrentStep() => AddSeconds(remaningSeconds);

    public void AddSeconds(int seconds)
    {
        if (isAllTargetReached) return;
        secondsPlayed += seconds;
        OnTimerTick.Raise(Math.Max(0, remaningSeconds));
        while (!isAllTargetReached && remaningSeconds < 1) OnTimerStepCompleted();
        if (isAllTargetReached) OnAllTargetReach.Raise();
    }

    /// <summary>Clears the steps and claims. The next homecoming starts a new count.</summary>
    public void OnLoginAndLogout()
    {
        ResetEventData();
        currentTimer = null;
    }

    private void OnTimerStepCompleted()
    {
        var currentTargetAmount = myTargetAndRewardData.Goals[GetUserCurrentStep].TargetAmount;
        GetUserCurrentStep++;
        if (currentTargetAmount > Best) Game.SPrefs.SetInt(DBKeys.onlineRewardHighestStreak, currentTargetAmount);
        OnTimerCompleted.Raise(GetUserCurrentStep);
    }

    private void ResetEventData()
    {
        currentTimer?.Stop();
        secondsPlayed = 0;
        GetUserCurrentStep = 0;
        resetTime = Clock.Now;
        claimedRewardFor.Clear();
    }

    private int SecondsOf(int step) => step == 0 ? 0 : myTargetAndRewardData.Goals[step - 1].TargetAmount * 60;

    private IEnumerable<Wait> Count()
    {
        while (!isAllTargetReached)
        {
            yield return Wait.Seconds(1);
            if (isClick) AddSeconds(1);
        }
    }
}
