/*
 * Registers a named tester action for each spare screen, motion or piece, and builds the thing
 * itself only when its action runs. Plain screens go through Add. AddMotion gives a motion a
 * covering node that is removed after a set time, and AddInPanel wraps a single node in a dialog.
 * Entries that need a feature are left out if the feature or its data is missing at registration.
 */
using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Season;
using Dornapel.Game.Events.WeeklyMenu;
using Dornapel.Game.Foundation;
using Dornapel.Game.Home;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Friends;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using static Dornapel.Game.Foundation.RewardTypes;

namespace Dornapel.Game.DevTools;

/// <summary>Lets testers open the screens and pieces that the game itself never shows.</summary>
internal static class SpareScreens
{
    /// <summary>
    /// Runs inside the constructor of TesterTools, by way of ToolActions. A feature that is plugged
    /// in later than the testers' tools therefore gets no entries here.
    /// </summary>
    public static void PlugInto(GameApp app)
    {
        var ui = app.Ui;
        Add("Workshop", () => ui.Open(new Workshop(ui)));
        Add("Tracking request", () => ui.Open(new TrackingRequester(ui)));
        Add("Signed in elsewhere", () => ui.Open(new MultipleSessionPopupUI(ui, actionToCallOnOk: null, isLogoutAllowed: true)));
        Add("Welcome lives", () => InfLifeRewardAnimationView.PlayWelcomeRewardAnimation(ui, minutes: 15));
        Add("New booster", () => NewBoosterUnlockPanel.OpenNewBoosterUnlockPanel(ui, CrossCutter));
        // Grant is evaluated before the box appears, because the box takes its result. Each run of
        // the action grants the rewards anew.
        Add("Gift of a room", () => AreaGiftScript.SpawnGiftBox(ui, app.Game.Rewards.Grant([new(Coin, 100), new(Unlimited_Life, 15)])));
        // Only the reward that the panel passes back is granted, not both.
        Add("Choice of a reward", () =>
            ui.Rewards.OpenChooseRewardPanel(new(Coin, 300), new(Unlimited_MagicBowl, 30), reward => app.Game.Rewards.Grant([reward])));
        Add("Summary of rewards", () => RewardCollectionClaimer.OnTestAnimation(ui));
        AddMotion("Gift for signing in", seconds: 3,
            _ => new Vexo_FirstTimeLoginRewardAnimation(ui, [new(Coin, 100)]).OnPlayAnimation(DoNothing));
        Add("The next level's panel", () => new Vexo_ShowPlayPopup(app).OnPlayAnimation(DoNothing));
        Add("Won, with a bonus of 50", () =>
            ui.Open(new LevelSuccessPopup(app, level: 0, new(Stars: 1, Coins: 30), isPaid: false)).AfterCompleteAdUpdateRewardText());
        Add("Drop in on a player", () => Vexo_ProfilePanelController.ShowAreaToUser(app));
        // The steps are chained by callbacks: the tab moves in, the coins fly, and the tab moves
        // out. The ground goes after 3 s in any case, so a longer chain would be cut off.
        AddMotion("Coin tab", seconds: 3, ground =>
        {
            var tab = ground.Add(new SideBarTabHandler(ui) { Y = 400 });
            tab.MoveIn(then: () =>
                tab.StartCoinMoveAnimation(amountToMove: 40, ItemMover.CoinSpawnPosBase, scale: 1.4f, () => tab.MoveOut()));
        });
        AddMotion("Cart of the booster rush", seconds: 6, ground =>
            ground.Add(new Vexo_BoosterRushBoosterAnimation(ui)).PlayBoosterGiveAnimation(step: 3));
        AddInPanel("Free rewards", () => new Vexo_FreeRewardWatchAdLogic(ui, [new(Coin, 10)], m_finalReward: [new(Coin, 500)]));
        AddInPanel("Stars for an advert", () => new WatchAdTab(ui, reqBuild: 3));
        AddInPanel("Dancing letters", () => new Vexo_TestAnimate(ui, "So sweet!", TypeSize.Huge, Ink.Berry));
        // The feast is captured here, so the action keeps opening this one even if the feature
        // later holds another.
        if (app.Find<BoosterFeastFeature>()?.Feast is { } feast) Add("Start of the feast", () => ui.Open(new FeastStartPanel(ui, feast)));
        // Needs both the hunt and what is shown of it. If either is null, there is no entry.
        if (app.Find<TaskHuntFeature>() is { Hunt: { } hunt, Shown: { } shown })
            Add("One step of the hunt", () => ui.Open(new GrannyMissionPopupManager(
                ui, new(hunt, new(EventGoalTarget.RedCandy, 30, RewardChestType.BRONZE, [new(Coin, 50)])), shown)));
        if (app.Find<TeamsFeature>()?.Community is { } people)
        {
            Add("A player in short", () => ui.Open(new AboutUserPopup(people, people.Me)));
            Add("Best teams", () => ui.PopupManager.WhichPopupOn<FindTeamPopup>(SelectPopup.FindTeamPopup, isOffOtherPopup: false,
                finder => finder.SetData(
                    (HelperFunctions.SortingAccordingToReachLevel(people.Social.AllTeams.Teams.Values), IsTop: true))));
        }
        if (app.Find<EventsFeature>()?.Events is { } events)
        {
            // Each run gets its own Stakes, so its callbacks can't reach the panel of an earlier
            // run.
            Add("Progress at stake", () => new Stakes(events).Open());
            AddMotion("Rising amounts", seconds: 1.5, ground =>
            {
                var view = ground.Add(new Vexo_EventProgressAnimationView(ui, events));
                view.playAnimationOnTargets.Add(new(EventGoalTarget.GreenCandy));
                view.OnPlayClaimAnimation(new(EventGoalTarget.GreenCandy, 3), ItemMover.CoinSpawnPosBase);
            });
        }
        // The manager is captured now, but its active room is read when the action runs, so the
        // rows follow a change of room. With no active room the column is empty, and with fewer
        // than three tasks it is shorter.
        if (app.Find<RoomsFeature>()?.Areas?.AreaManager is { } rooms)
            AddInPanel("Task rows", () => new Column(
                Gap.Small, rooms.Active?.AreaTasks.Take(3).Select(task => new BuildAreaTask(ui, rooms.Active, task, DoNothing)) ?? []));

        void Add(string name, Action run) => app.Sockets.TesterActions.Add(new(TesterAction.Screens, name, run));

        // Plays a motion on a node that covers the whole surface, and removes the node after some seconds.
        void AddMotion(string name, double seconds, Action<Node> play) => Add(name, () =>
        {
            // The real clock counts the seconds until removal, so a game that testers have sped up
            // doesn't shorten them.
            var ground = ui.CoverLayer.Add(new Node { Clock = ui.Stage.Clocks.Real }.CoverStage(ui));
            // Scheduled before the motion starts, so the cover is due to go even if play throws.
            ground.Clock.After(seconds, ground.Remove, ground.Life);
            play(ground);
        });

        // Takes a function rather than a node, because each opening needs a fresh node for its new
        // dialog.
        void AddInPanel(string name, Func<Node> make) => Add(name, () =>
        {
            var dialog = new Dialog(ui, name, width: 1040);
            dialog.Content.Put(make());
            ui.Open(dialog);
        });
    }

    // For screens that call back when they are over. Here nothing follows them.
    private static void DoNothing()
    {
    }

    /// <summary>Stands in for a level without moves left. An advertisement pays nothing, and only hides its button.</summary>
    private sealed class Stakes(Vexo_EventsStarterController events) : IAdRewardProvider
    {
        /// <summary>
        /// Assigned only when Ui.Open returns, which is after the panel has received its callbacks.
        /// They read the field when they are called, and do nothing while it is null.
        /// </summary>
        private Vexo_WeeklyMenuProgressLossUIPanel? panel;

        /// <summary>
        /// Playing on only closes the panel. This code takes none of the 200 coins, and there is no
        /// level to continue.
        /// </summary>
        public void Open() =>
            panel = events.App.Ui.Open(new Vexo_WeeklyMenuProgressLossUIPanel(events, coins: 200, playOn: () => panel?.Close(), ads: this));

        /// <summary>
        /// Passes this object as the provider of the reward, so the reward is whatever
        /// GiveAdWatchReward does: a change of the panel's state.
        /// </summary>
        public void WatchAds() => events.App.Ui.Ads.ShowRewardedAd(this, shown: null, WatchAdTypes.OutOfMove);

        public void GiveAdWatchReward() => panel?.SetWatchAdState(adState: true);
    }
}
