using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Framework;

/// <summary>An event on the home screen: the state of its button, and what a press on it opens.</summary>
public sealed class Vexo_MyEventsInitializer
{
    /// <summary>A locked button announces the next event this many levels before it unlocks.</summary>
    private const int LevelsAhead = 3;

    /// <summary>The sort order of the first event's side button, which places events above the offers.</summary>
    private const int FirstButtonOrder = 100;

    public Vexo_IBasicEvent Rules { get; }

    public EventFace Face { get; }

    public EventSchedule Schedule => Rules.Timer.Schedule;

    public Words Title => ui.Translate(Schedule.Title);

    /// <summary>Whether the event can be played or has something to collect.</summary>
    public bool IsEventAvailable => Rules.Timer.IsEventIsUnlocked && (Rules.IsOffered || Rules.UnlockedEventCondition);

    /// <summary>The progress without the points that haven't landed yet.</summary>
    public EventStateData? Progress => Rules.GetEventStateData() is { target: > 0 } state
        ? state with { currentProgress = Math.Max(0, state.currentProgress - Rules.LastAddedProgress) } : null;

    /// <summary>Null unless <see cref="IsEventAvailable"/>.</summary>
    public SideButtonState? State
    {
        get
        {
            if (!IsEventAvailable) return null;
            var state = Face.Button(new()
            {
                CanCollect = Rules.HasClaimAvailable,
                EndsAt = Rules.IsOffered ? Rules.EndsAt : EndTime.NotRunning,
                Form = Face.TimerForm,
                Progress = Rules.IsOffered ? Progress?.Share : null,
            });
            if (state is not { } shown || !Rules.IsWaitingForLevels) return state;
            // Until there are more levels, the button only announces them, unless something can be claimed.
            if (shown.CanCollect) return shown with { Mark = null };
            return shown with
            {
                Mark = null,
                Count = 0,
                Progress = null,
                Amounts = null,
                EndsAt = EndTime.Never,
                Caption = ui.Texts["Home/MoreSoon"],
            };
        }
    }

    /// <summary>The event's position in the calendar file.</summary>
    internal int Order { get; }

    /// <summary>Whether the panel for the first visit in this period is still to be shown.</summary>
    internal bool IsFirstTimeOpen =>
        Face.FirstTime is not null && Rules.IsOffered && !Rules.IsOpenOnce && CanEnter && !Rules.IsWaitingForLevels;

    /// <summary>Whether the player has to wait for new levels before the event's screen opens again.</summary>
    public bool IsShut => Rules.IsWaitingForLevels && !Face.IsOpenWithoutLevels;

    private bool LacksConnection => Schedule.IsNetRequire && app.Game.GameUtilities.IsInternetOff;

    private bool LacksSignIn => Schedule.IsRequiredLogiIn && !app.Game.GameUtilities.IsLoggedIn;

    public bool CanEnter => IsEventAvailable && !LacksConnection && !LacksSignIn;

    private bool IsBetweenPeriods => Rules.Timer.IsEventIsUnlocked && !IsEventAvailable;

    private SideButtonState LockedButton => new() { IsLocked = true, Caption = ui.Texts["Level/Number", Schedule.UnlockedAt] };

    private readonly GameApp app;
    private readonly Ui ui;
    private Popup? openPanel;

    /// <summary>The home screen that last showed the event as available.</summary>
    private Node? seenOn;

    internal Vexo_MyEventsInitializer(Vexo_IBasicEvent rules, EventFace face)
    {
        Rules = rules;
        Face = face;
        app = rules.Events.App;
        ui = rules.Events.App.Ui;
        var events = rules.Events;
        Order = events.Calendar.Events.TakeWhile(row => row.EventName != rules.EventName).Count();
        rules.UnlockButtonClickEvent = Press;
        InitEventUIButton();

        if (face.OpensByItself is { } isDue)
        {
            var showResult = new HomeStep(rules.EventName, () => CanEnter && isDue(), done => GenerateEventInScene(face.Screen, done))
            {
                CanWait = true,
            };
            app.Sockets.HomeSteps.Add(showResult, HomeStepOrder.Result);
        }

        if (Schedule.TimerType == TimerType.None) return;
        app.Sockets.TesterActions.Add(new(face.Name, "End now", () => events.EndNow(rules.EventName)));
        app.Sockets.TesterActions.Add(new(face.Name, "Begin a new period", () => events.BeginNow(rules.EventName)));
    }

    /// <summary>Opens the event, or tells the player why it can't be opened.</summary>
    /// <param name="closed">Called once: when the opened panel has closed, or at once if none opens.</param>
    public void UnlockedBtnClick(Action? closed = null)
    {
        // The panel also opens between two periods, because without new levels, the player couldn't play in the next period either.
        if (IsShut && (CanEnter || IsBetweenPeriods))
        {
            ui.Open(new NoLevelLeft(ui, this)).Closed += closed;
            return;
        }

        if (CanEnter)
        {
            GenerateEventInScene(IsFirstTimeOpen ? Face.FirstTime! : Face.Screen, closed);
            return;
        }

        if (!Rules.Timer.IsEventIsUnlocked) ui.Toast(ui.Texts[Face.LockedText, ("name", Title), ("level", Schedule.UnlockedAt)]);
        else if (!IsEventAvailable) ui.Toast(ui.Finished(Title, Rules.UntilNext));
        else if (LacksConnection) ui.ShowNoInternet();
        else
        {
            // The sign-in panel runs the callback itself.
            var hasOpened = app.Doors.Open(Door.SignIn, closed);
            if (hasOpened) return;
            ui.Toast("Please log-In first!");
        }

        closed?.Invoke();
    }

    public HelpPage OpenHelp() =>
        ui.Open(new HelpPage(
            ui, Title, Schedule.Theme, [.. Face.Help.Select(step => (step.Picture, ui.Texts[step.Text, Face.HelpValues]))]));

    /// <summary>Plays the flight of the points for testers.</summary>
    public void PlayAnim() => ui.ItemMover.PlayTrophiesCollectAnimation([Points()]);

    /// <summary>The points that the last level has earned, ready to fly.</summary>
    internal Trophy Points()
    {
        var amount = Rules.LastAddedProgress;
        return new(ui.Art[Face.Token ?? Rules.GetEventStateData()?.targetDisplayImage ?? "ui/Trophy"], amount, FindTarget)
        {
            Sounds = Face.FlightSounds,
            FliesAsBadge = Face.FliesAsBadge,
            Landed = () =>
            {
                Rules.LastAddedProgress = 0;
                app.Try($"The landing of {Face.Name}", () => Face.Landed?.Invoke(amount));
            },
        };
    }

    /// <summary>The node that the points fly to. For an event without a button, this is the button of the events page.</summary>
    internal Node? FindTarget() => Face.FlightTarget?.Invoke() ?? app.Home.Find(Face.Name) ?? app.Home.Find(nameof(HomePage.Events));

    private void InitEventUIButton()
    {
        if (Face.Places.HasFlag(EventPlaces.SideButton))
            app.Sockets.SideButtons.Add(
                new(Face.Name, Schedule.Picture, SideState, Press) { PrefersRight = Face.PrefersRight }, FirstButtonOrder + Order);
        if (Face.Places.HasFlag(EventPlaces.Entry))
            app.Sockets.EventEntries.Add(new(Face.Name, Schedule.Title, Schedule.Picture, EntryState, Press), Order);
    }

    private void Press() => UnlockedBtnClick();

    /// <summary>Makes a panel of the event and opens it, unless the last one is still open.</summary>
    private void GenerateEventInScene(Func<Popup?> make, Action? closed)
    {
        var panel = openPanel is { IsOpen: true } ? null : make();
        if (panel is null)
        {
            closed?.Invoke();
            return;
        }

        // Stores that the player has opened the event in this period.
        if (Rules.IsOffered) Rules.IsOpenOnceCalled();
        openPanel = ui.Open(panel);
        openPanel.Closed += closed;
    }

    private SideButtonState? EntryState() => Rules.Timer.IsEventIsUnlocked ? State : LockedButton;

    private SideButtonState? SideState()
    {
        if (!Rules.Timer.IsEventIsUnlocked) return IsNextToUnlock() ? LockedButton : null;
        if (IsEventAvailable)
        {
            seenOn = app.Home.Screen;
            return State;
        }

        // A button disappears only at the next homecoming, never while the player is looking.
        var wasJustAvailable = seenOn is not null && seenOn == app.Home.Screen;
        return wasJustAvailable ? new() { IsLocked = true, Caption = ui.Texts["Time/Finished"] } : null;
    }

    // The lock shows only on days on which the event runs, because on other days it would announce nothing.
    private bool IsNextToUnlock()
    {
        if (Schedule.UnlockedAt - app.Game.MyDB.CurrentLevel > LevelsAhead) return false;
        var lockedButtons = Rules.Events.Shown.Where(one =>
            one.Face.Places.HasFlag(EventPlaces.SideButton) && one.Rules.Timer is { IsEventIsUnlocked: false, IsEventIsActive: true });
        return this == lockedButtons.MinBy(one => one.Schedule.UnlockedAt);
    }
}
