using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>The booster feast: its page, and a bar on the home screen that pays the filled steps when the player comes home.</summary>
public sealed class BoosterFeastFeature : IFeature
{
    /// <summary>Null if the file with the figures is broken.</summary>
    public Vexo_BoosterFeastEvent? Feast { get; private set; }

    /// <summary>The feast as the home screen shows it. Null if the file with the figures is broken.</summary>
    public Vexo_MyEventsInitializer? Shown { get; private set; }

    /// <summary>The bar on the home screen, or null while there is none.</summary>
    public Vexo_CollectionEventProgress? Bar { get => field is { Life.HasEnded: false } ? field : null; private set; }

    public void PlugInto(GameApp app)
    {
        if (app.Find<EventsFeature>()?.Events is not { } events) return;
        if (app.Game.Figures.Read<Vexo_CollectionEventScriptable>() is not { } data) return;
        var ui = app.Ui;
        var steps = app.Sockets.HomeSteps;
        var feast = new Vexo_BoosterFeastEvent(events, data);
        Feast = feast;
        var shown = events.Show(feast, new(Vexo_CollectionEventProgress.ButtonName, OpenBoosterHarvestController)
        {
            Places = EventPlaces.Card,
            Card = "season/EventCardBoosterFeast",
            FlightTarget = () => Bar?.Icon,
            FlightSounds = Vexo_CollectionEventProgress.FlightSounds,
            Landed = _ =>
            {
                feast.OnCollectionFinish();
                Bar?.RefreshBarData();
            },
        });
        Shown = shown;
        shown.AddTesterActions(feast, amounts: [1, 10, 50, 100, 500]);
        app.Sockets.TesterFields.Add(new("Booster feast, step", "season/FeastPie", "Go", step =>
        {
            var hasStep = feast.CheatAddIntoHarvest(step - 1);
            return hasStep ? $"The feast stands at step {step}" : null;
        }));

        app.Sockets.HomeBanners.Add(InitBoosterHarvest);
        steps.Add(
            new HomeStep(
                "Vexo_CollectionCollectAnimationPlayer", () => feast.IsClaimReady && Bar is not null, done => Bar!.StartCollection(done)),
            HomeStepOrder.Progress + 10);
        steps.Add(new Vexo_BoosterFeastPopupOpenPlayer(feast, this), HomeStepOrder.Progress + 20);

        Vexo_CollectionEventProgress? InitBoosterHarvest(float width)
        {
            if (!shown.IsEventAvailable) return null;
            if (feast.IsWaitingForLevels && !feast.IsClaimReady) return null;
            Bar = new(ui, feast, shown, width);
            return Bar;
        }

        Popup? OpenBoosterHarvestController()
        {
            if (Bar is { isAnimationPlaying: true }) return null;
            var page = new Vexo_BoosterFeastController(ui, feast);
            page.Closed += CloseBoosterHarvestController;
            return page;
        }

        void CloseBoosterHarvestController()
        {
            if (feast.myState == BoosterHarvestEventState.COMPLETED) Bar?.IsVisible = false;
            else if (feast.IsClaimReady) Bar?.StartCollection(onAnimationEndEvent: null);
        }
    }
}
