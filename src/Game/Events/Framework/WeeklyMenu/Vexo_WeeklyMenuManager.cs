/*
 * Builds one challenge from each entry of the figures and passes level results on to the one that
 * is running. That one is not stored but searched for on each call, so the answer can change
 * between two calls. Changes travel through onWeeklyEventStateChanged, which the manager also
 * hears itself, to set its countdown anew.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Framework;

/// <summary>Holds the seven challenges, and knows which is today's.</summary>
public sealed class Vexo_WeeklyMenuManager : ILevelListener
{
    public IReadOnlyList<Vexo_BaseWeeklyMenu> weeklyEvents { get; }

    /// <summary>A challenge has begun, gained, lost, ended or was claimed.</summary>
    public Signal onWeeklyEventStateChanged { get; }

    public Signal onWeeklyEventRewardsClaimed { get; }

    public bool IsUnlocked => app.Game.MyDB.CurrentLevel >= 5;

    private readonly GameApp app;
    private Vexo_BaseTimer? timer;

    public Vexo_WeeklyMenuManager(GameApp app, WeeklyMenuFigures figures)
    {
        (this.app, onWeeklyEventStateChanged, onWeeklyEventRewardsClaimed) = (app, new(app.Game.Log), new(app.Game.Log));
        // The challenges receive this manager while weeklyEvents is still null, so their
        // constructors must not read it. The signals already exist by then.
        weeklyEvents = [.. figures.WeeklyEvents.Select(data => new Vexo_BaseWeeklyMenu(app, this, data))];
        onWeeklyEventStateChanged.Listen(WatchTheTime, app.Life);
    }

    public Vexo_BaseWeeklyMenu? GetCurrentActiveEvent() => weeklyEvents.FirstOrDefault(challenge => challenge.IsEventRunning());

    public Vexo_WeeklyMenuUISetData? GetCurrentActiveEventUISetData() => GetCurrentActiveEvent()?.UISetData;

    public Vexo_WeeklyMenuData? GetWeeklyEventDataOf(EventsNames name) =>
        weeklyEvents.FirstOrDefault(challenge => challenge.GetMyName() == name)?.weeklyEventData;

    /// <summary>For testers.</summary>
    public Vexo_WeeklyMenuUISetData? CheatSetBaseWeeklyData(int cheatScore, bool isReset = false)
    {
        if (isReset) GetCurrentActiveEvent()?.ResetEvent();
        else GetCurrentActiveEvent()?.AddCheatProgress(cheatScore);
        return GetCurrentActiveEventUISetData();
    }

    public void Check()
    {
        foreach (var challenge in weeklyEvents) challenge.InitializeBasicEvent();
        app.Game.SPrefs.AfterWrite(onWeeklyEventStateChanged.Raise);
    }

    void ILevelListener.LevelEnded(LevelOutcome outcome)
    {
        // Check comes first, so the challenges are initialised before one is picked to hear the
        // result.
        Check();
        if (outcome.IsWon) GetCurrentActiveEvent()?.OnLevelWin();
        else GetCurrentActiveEvent()?.OnLevelLose();
    }

    void ILevelListener.FireworksEnded()
    {
        foreach (var challenge in weeklyEvents) challenge.OnFireworksEnded();
    }

    // The end of the day has its own tick; this one tells when levels stop counting.
    private void WatchTheTime()
    {
        // Each change of state replaces the countdown. When it runs out, the signal leads back
        // here, and no new one starts once progress can't be collected. The disposed timer then
        // stays in the field, so Dispose may reach it again.
        timer?.Dispose();
        if (GetCurrentActiveEvent() is { } today && today.CanCollectProgress())
            timer = app.Game.Timers.CountDown(today.ProgressEnd - app.Game.Calendar.Now, app.Life, onWeeklyEventStateChanged.Raise);
    }
}
