/*
 * Connects the duel event to the events list, the level screens, the home screen, the tutorial and
 * the testers' tools. PlugInto builds the event and registers callbacks, and the other methods run
 * later through them, reading the current duel afresh. The duel's timer picks the popup: an
 * expired duel leads to the result, a running duel or none to the player area. A background loop
 * watches for the time to run out.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.EventsPage;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Home;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Competitive;

public sealed class ChefBattleFeature : IFeature
{
    public const string ButtonName = "Chef Battle";

    /// <summary>
    /// Null until PlugInto has passed its two early returns, as are Shown and Community. The
    /// callbacks that read them are registered after that point.
    /// </summary>
    public Vexo_ChefBattleEvent Event { get; private set; } = null!;

    public Vexo_MyEventsInitializer Shown { get; private set; } = null!;

    public Community Community { get; private set; } = null!;

    /// <summary>The duel, until its time is up.</summary>
    private Duel? Running => Event.Controller.Duel is { IsStartTimerOver: false } duel ? duel : null;

    public void PlugInto(GameApp app)
    {
        var game = app.Game;
        var ui = app.Ui;
        // Returning here or on the next line leaves nothing registered, so the game runs without
        // this event.
        if (ContestServices.In(app, "chef battle") is not { } services) return;
        if (game.Figures.Read<Vexo_ChefBattle_Scriptable>() is not { } data) return;
        // Unlike the figures above, these may be missing: the event is still built, and the
        // testers' preview logs nothing.
        var rivalProfiles = game.Figures.Read<Vexo_BotManager>();

        // Community and Event are set before Show receives CheckForPanelOpen, because the popups
        // which that method creates read both.
        Community = services.Community;
        Event = new(services.Events, services.Bots, services.Community.Social, data, rivalProfiles);
        Shown = services.Events.Show(Event, new(ButtonName, CheckForPanelOpen)
        {
            FirstTime = CheckForPanelOpen,
            // Only for a lost duel: the home step below shows the result of a won duel.
            OpensByItself = () => Event.HasClaimAvailable && Event.PendingRewards.Count == 0,
            Token = Vexo_ChefBattleEvent.Token,
            Button = state => state with { CanCollect = Event.PendingRewards.Count > 0 },
        });

        // The duel is looked up when a strip is requested, not now. Null, when offline or without
        // a running duel, means no strip.
        app.Sockets.LevelStrips.Add(_ => !game.GameUtilities.IsInternetOff && Running is { } duel
            ? new Vexo_ChefBattleLevelSidePanel(this, duel) : null, LevelStripOrder.ChefBattle);
        app.Sockets.LevelIntros.Add(OpenIfRunning);
        app.Sockets.HomeSteps.Add(
            new HomeStep($"{ButtonName} won", () => Shown.CanEnter && Event.PendingRewards.Count > 0, Shown.UnlockedBtnClick),
            HomeStepOrder.Won);
        game.Clocks.Real.Run(WatchTheClock(app), app.Life);

        if (app.Find<LessonsFeature>()?.Controller is { } teacher && app.Find<EventsPageFeature>() is { } page)
        {
            // The buttons are passed as functions because the popup does not exist yet. The last
            // one gives null while no player area is open.
            teacher.Add(new UITutorial_LightningClash(
                teacher.UiTutorialsStatus, () => Event.IsFirstMatchReady, () => page.ButtonOf(ButtonName),
                () => ui.Panels.OfType<Vexo_ChefBattle_PlayerAreaPopup>().FirstOrDefault()?.PlayButton));
        }

        HelpTesters(app, rivalProfiles, services.Bots.Dice);
    }

    /// <summary>
    /// Creates the panel with the result if the duel's time is up. Otherwise, creates the one that offers a duel or shows the running duel.
    /// </summary>
    internal BattleArena CheckForPanelOpen() => Event.Controller.Duel is { IsStartTimerOver: true } duel
        ? new Vexo_ChefBattle_WinPopup(this, duel) : new Vexo_ChefBattle_PlayerAreaPopup(this);

    /// <summary>
    /// Calls the action at once if no duel is running, otherwise when the intro closes. A new path
    /// through here must call it too, or whatever waits for it never goes on.
    /// </summary>
    private void OpenIfRunning(Life life, Action actionToCallOnFinish)
    {
        if (Running is not { } duel)
        {
            actionToCallOnFinish();
            return;
        }

        var ui = Community.Ui;
        // The duel was captured before this one-second delay, so the intro still opens if its time
        // runs out meanwhile.
        ui.Stage.Clocks.Real.After(1, () =>
        {
            var intro = ui.Open(new Vexo_ChefBattle_GamePlayStartPanel(this, duel), life);
            intro.Closed += actionToCallOnFinish;
        }, life);
    }

    // A duel that ends while the player is on the home screen shows its result at once. Otherwise the result waits until they come home.
    private IEnumerable<Wait> WatchTheClock(GameApp app)
    {
        // Has no exit of its own, and relies on the life given to Run to stop it. Each round
        // follows one duel from its start to its end.
        while (true)
        {
            yield return Wait.Until(() => Running is not null, every: 1);
            app.Game.Log.Debug($"Start,RunningTime Time: {Running?.EndsAt:u}");
            yield return Wait.Until(() => Running is null, every: 1);
            // The homecoming steps go first, and one of them may show this result.
            yield return Wait.Until(() => app.Home.Steps is null or { IsOver: true }, every: 1);
            // Running also becomes null when the duel is cleared, hence the check for a claim. If
            // home is not in front, the loop opens nothing and waits for the next duel.
            if (app.Home.IsInFront && Event.HasClaimAvailable) Shown.UnlockedBtnClick();
        }
    }

    private string? AddFromTestInput(int scoreToAdd)
    {
        if (Event.Controller.Duel is null) return null;
        Event.Controller.IncreaseScore(scoreToAdd);
        Shown.UnlockedBtnClick();
        return $"{ButtonName} has {scoreToAdd} more";
    }

    /// <summary>
    /// Replaces the score instead of adding to it and, unlike AddFromTestInput, opens nothing.
    /// Returns null without a duel.
    /// </summary>
    private string? _CheatSetScore(int cheatSetScore)
    {
        if (Event.Controller.Duel is null) return null;
        Event.Controller.SetScore(cheatSetScore);
        return $"{ButtonName} stands at {cheatSetScore}";
    }

    private void HelpTesters(GameApp app, Vexo_BotManager? rivalProfiles, Dice dice)
    {
        var controller = Event.Controller;
        var cloud = Event.CloudRecord;
        app.Sockets.TesterFields.Add(new(ButtonName, Vexo_ChefBattleEvent.Token, "Add", AddFromTestInput) { DefaultNumber = 1 });
        app.Sockets.TesterFields.Add(new("Duel points", Vexo_ChefBattleEvent.Token, "Set", _CheatSetScore));
        AddAction("Add 2 points", () => AddPoints(2));
        AddAction("Remove 2 points", () => AddPoints(-2));
        // In spite of its name, the method ends the duel at once, as if its full time had passed.
        AddAction("End the duel", () => controller._CheatSetRemaningTime(controller.Data.PlayBackTimerTime));
        AddAction("Make the next start free", controller._ClearFirstTimeActiveInWeek);
        // Belongs to the shared clearing group, so it bypasses AddAction, which files actions
        // under this event's name.
        app.Sockets.TesterActions.Add(new(TesterAction.Clearing, "Duel", Event.ClearData) { Icon = "races/ButtonChefBattle" });
        // The cloud actions change only the cloud record, not the controller's duel. Without a
        // readable record, the index reads as 0 and nothing is saved.
        AddAction("Cloud's match: the next one", () => cloud.SetMatchIndex(cloud.EventMatchIndex + 1));
        AddAction("Cloud's match: 5 minutes on", () => cloud.AddMinutes(5));
        // Moves by whole minutes: with 12.5 minutes left, the start goes back 11, which leaves
        // 1.5.
        AddAction("Cloud's match: one minute left", cloud._CheatUpdateEventEndTime);
        AddAction("Log a preview of every temper", () => rivalProfiles?.GetBotsOfType<Vexo_BaseBot>()
            .ForEach(bot => app.Game.Log.Info($"{bot.GetType().Name} {bot.BotType}: {bot.Preview(dice.Next(int.MaxValue))}")));

        void AddPoints(int points)
        {
            if (controller.Duel is not null) controller.IncreaseScore(points);
        }

        void AddAction(string name, Action run) => app.Sockets.TesterActions.Add(new(ButtonName, name, run));
    }
}
