/*
 * Connects the season pass to the rest of the game. PlugInto builds one controller from the events
 * and the pass's figures, wraps it in the screens, and then registers callbacks with the social
 * features, the event button, the home steps, the won panel and the shop. Those callbacks run
 * later and share that controller and its screens, so their conditions are read afresh at each
 * call. The tester tools are added last and work on the same screens and on the game's timers.
 */
using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;

namespace Dornapel.Game.Events.Season;

/// <summary>A goal for the whole month: every won level brings a key, and keys unlock the steps of two tracks of rewards.</summary>
public sealed class SeasonPassFeature : IFeature
{
    public const string ButtonName = "Season Pass";

    /// <summary>Null if the file with the figures or the calendar file is broken.</summary>
    public SeasonPassScreens? Screens { get; private set; }

    /// <summary>
    /// Null exactly as long as Screens is, so callers must allow for a game without a pass.
    /// </summary>
    public Vexo_VerirEduzController? Pass => Screens?.Pass;

    public void PlugInto(GameApp app)
    {
        // Both sources are needed before anything is registered. If either is missing, Screens
        // stays null and no button, step or row appears. EventsFeature must therefore be findable
        // in the app by the time this runs.
        if (app.Find<EventsFeature>()?.Events is not { } events || app.Game.Figures.Read<Vexo_VerirEduzData>() is not { } data) return;
        var pass = new Vexo_VerirEduzController(events, data);
        var db = app.Game.MyDB;
        var sockets = app.Sockets;
        var screens = new SeasonPassScreens(app, pass);
        Screens = screens;

        // Hands over a function instead of the present value, so a purchase made later is seen
        // too.
        app.Find<SocialDataFeature>()?.Social.IsSeasonPassPurchased = () => pass.IsSeasonPassPurchased;
        app.Find<TeamChatFeature>()?.Chat?.GiftCoins = data.passRewardData.passPurchaseTeamMatesGiftData[0].Amount;
        app.Game.Vexo_GameDelegates.onUserTeamDataChaged.Listen(screens.GiveToTeam, app.Life);
        app.OnComingHome(screens.GiveToTeam);

        events.Show(pass, new(ButtonName, screens.OnSeasonPassButtonClick)
        {
            Card = "season/EventCardSeasonPass",
            IsOpenWithoutLevels = true,
            TimerForm = TimerTextStringType.DIGITAL_TEXT_FORMAT,
            FlightSounds = ("HammerSpkMainScreen", "HammerReachUpperBar"),
            FliesAsBadge = true,
            Landed = _ => db.IsSeasonPassKeyCollectedFromLevel = false,
        });

        // The old month is settled before the page of the new one opens.
        sockets.HomeSteps.Add(
            new HomeStep("Vexo_PassEndRewardCollectionPlayer", () => pass.HaveAnyCollectionSummery, screens.ShowEndedPass),
            HomeStepOrder.Progress + 40);
        // Opening the page of the pass clears HasUnshownStep, which keeps this step from running
        // again for the same progress.
        sockets.HomeSteps.Add(
            new HomeStep("Vexo_ScesonPassKeyAnimationPlayer", () => pass.HasUnshownStep, screens.OnSeasonPassKeyClaimAnimation),
            HomeStepOrder.Reminder);
        // The flag is cleared when the flying key lands on the event button, so the strip appears
        // only for a key that hasn't landed yet.
        sockets.WonInserts.Add(width => db.IsSeasonPassKeyCollectedFromLevel ? new WonKeyStrip(screens, width) : null);

        // The purchase leads to the page of the pass, which can't open over a level.
        sockets.ShopRows.Add(
            width => pass.IsForSale && app.Scene.Kind != MyScenes.Match3Scene
                ? new Vexo_VerirEduzShopIAPButton(screens, width) : null,
            ShopRowOrder.AbovePacks);
        PlugInTesters(app, screens);
    }

    private static void PlugInTesters(GameApp app, SeasonPassScreens screens)
    {
        var game = app.Game;
        const string lifeTimer = nameof(TimerKeys.LifeTimer);
        Add("Keys", () => app.Ui.Open(new Vexo_VerirEduzCheatInputPanel(app.Ui, screens.Pass)));
        Add("Show a summary", OnTestAnimation);
        Add("End unlimited lives", ResetInfiniteLifeTimer);
        app.Sockets.TesterFields.Add(new("Next life, minutes", "rewards/Life", "Skip", IncreaseMinuteTime));

        void OnTestAnimation() => screens.OnShowSeasonPassCollectionSummary(
            [.. Enumerable.Range(0, 8).Select(kind => new RewardDataType((RewardTypes)kind, 100))]);

        void ResetInfiniteLifeTimer() => game.SPrefs.DeleteKey(nameof(TimerKeys.UnlimitedPlayTimeTimer));

        string? IncreaseMinuteTime(int minutesToForwardInLifeTimer)
        {
            // Null means that nothing was changed: the number is out of range, or no life timer
            // has an end to move.
            if (minutesToForwardInLifeTimer is < 1 or > 100_000 || game.Timers.End(lifeTimer) is not { } end) return null;
            // Moves the end, not the clock: an end at 12:30 with 10 minutes entered becomes 12:20.
            game.Timers.SetEnd(lifeTimer, end.AddMinutes(-minutesToForwardInLifeTimer));
            return $"The next life comes {minutesToForwardInLifeTimer} minutes sooner";
        }

        void Add(string name, Action run) => app.Sockets.TesterActions.Add(new(ButtonName, name, run));
    }
}
