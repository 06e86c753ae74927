using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>
/// The booster rush, which the code also calls "santa hat". It tells each level how many wins in a row the player has, and opens its panel
/// after a win that adds a step.
/// </summary>
public sealed class BoosterRushFeature : IFeature
{
    private const string Name = "Booster rush";

    /// <summary>Null in a game without events.</summary>
    public Vexo_BoosterRushEvent? Rush { get; private set; }

    public void PlugInto(GameApp app)
    {
        if (app.Find<EventsFeature>()?.Events is not { } events) return;
        var ui = app.Ui;
        var sockets = app.Sockets;
        var santaHatEvent = new Vexo_BoosterRushEvent(events);
        Rush = santaHatEvent;
        var shown = events.Show(santaHatEvent, new(Name, OpenNoAnimation)
        {
            Places = EventPlaces.Card,
        });
        sockets.BoosterStreaks.Add(new(Step: santaHatEvent.FetchEventProgress, Explain: () => shown.UnlockedBtnClick()));
        sockets.HomeSteps.Add(
            new HomeStep(
                "Vexo_BoosterRushPopupOpen", () => santaHatEvent is { isIncreasedStep: true, IsWaitingForLevels: false },
                OpenWithAnimation),
            HomeStepOrder.News + 60);
        foreach (var step in Enumerable.Range(0, BoosterStreak.Steps + 1))
            sockets.TesterActions.Add(new(Name, $"Step {step}", () => santaHatEvent.SetData(step)));

        Popup OpenNoAnimation() => new Vexo_BoosterRushPanelHandler(ui, santaHatEvent.FetchEventProgress());

        void OpenWithAnimation(Action done)
        {
            santaHatEvent.isIncreasedStep = false;
            ui.Open(new Vexo_BoosterRushPanelHandler(ui, santaHatEvent.FetchEventProgress(), isRaised: true)).Closed += done;
        }
    }
}
