using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Season;
using Dornapel.Game.Foundation;
using Dornapel.Game.Home;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.DevTools;

/// <summary>The testers' way to the screens and pieces that the game itself never opens.</summary>
internal static class SpareScreens
{
    public static void PlugInto(GameApp app)
    {
        var ui = app.Ui;
        Add("Workshop", () => ui.Open(new Workshop(ui)));
        Add("Tracking request", () => ui.Open(new TrackingRequester(ui)));
        Add("Signed in elsewhere", () => ui.Open(new MultipleSessionPopupUI(ui, null, isLogoutAllowed: true)));
        Add("Welcome lives", () => InfLifeRewardAnimationView.PlayWelcomeRewardAnimation(ui, 15, () => { }));
        Frame("Free rewards", () => new Vexo_FreeRewardWatchAdLogic(ui, [new(RewardTypes.Coin, 10)], [new(RewardTypes.Coin, 500)]));
        Frame("Stars for an advert", () => new WatchAdTab(ui, stars: 3));
        Frame("Dancing letters", () => new Vexo_TestAnimate(ui, "So sweet!", TypeSize.Huge, Ink.Berry));
        Frame("Loading people", () => new CommunityLoadingScreen(ui, new(740, 800)));
        if (app.Find<BoosterFeastFeature>()?.Feast is { } feast) Add("Start of the feast", () => ui.Open(new FeastStartPanel(ui, feast)));
        if (app.Find<EventsFeature>()?.Events is { } events) Add("Progress at stake", () => new Stakes(events).Open());
        if (app.Find<RoomsFeature>()?.Areas?.AreaManager is { } rooms)
            Frame("Task rows", () => new Column(
                Gap.Small, rooms.Active?.AreaTasks.Take(3).Select(task => new BuildAreaTask(ui, rooms.Active, task, () => { })) ?? []));

        void Add(string name, Action run) => app.Sockets.TesterActions.Add(new("Screens", name, run));

        void Frame(string name, Func<Node> make) => Add(name, () =>
        {
            var dialog = new Dialog(ui, name, width: 1040);
            dialog.Content.Put(make());
            ui.Open(dialog);
        });
    }

    /// <summary>Stands in for a level that has run out of moves: nothing is paid.</summary>
    private sealed class Stakes(Vexo_EventsStarterController events) : IAdRewardProvider
    {
        private Vexo_WeeklyMenuProgressLossUIPanel? panel;

        public void Open() => panel = events.App.Ui.Open(new Vexo_WeeklyMenuProgressLossUIPanel(events, 200, () => panel?.Close(), this));

        public void WatchAds() => events.App.Ui.Ads.ShowRewardedAd(this, null, WatchAdTypes.OutOfMove);

        public void GiveAdWatchReward() => panel?.SetWatchAdState(true);
    }
}
