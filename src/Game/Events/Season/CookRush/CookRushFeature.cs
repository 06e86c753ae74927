using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>The cook rush: its button, and the chests, the result and the greeting that open when the player comes home.</summary>
public sealed class CookRushFeature : IFeature
{
    /// <summary>Null if the file with the figures is broken.</summary>
    public Vexo_CookRushEvent? Rush { get; private set; }

    /// <summary>The rush as the home screen shows it. Null if the file with the figures is broken.</summary>
    public Vexo_MyEventsInitializer? Shown { get; private set; }

    public void PlugInto(GameApp app)
    {
        if (app.Find<EventsFeature>()?.Events is not { } events || app.Game.Figures.Read<Vexo_CookRushData>() is not { } data) return;
        var ui = app.Ui;
        var rush = new Vexo_CookRushEvent(events, data);
        Rush = rush;
        var shown = events.Show(rush, new("Cook rush", OnButtonClick_EventButton)
        {
            Card = "season/EventCardCookRush",
            Token = rush.Steps[0].Picture,
            FliesAsBadge = true,
            Button = CheckNewKeyWordOn,
            Help =
            [
                ("goals/LevelWin", "CookRush/Help1"), ("season/CookRushPan", "CookRush/Help2"), ("rewards/ChestGold", "CookRush/Help3"),
            ],
        });
        Shown = shown;
        shown.AddTesterActions(rush, amounts: [50, 500]);

        app.Sockets.HomeSteps.Add(new Vexo_CookRushEventProgressAnimationPlayer(ui, rush, shown) { CanWait = true }, HomeStepOrder.Result);
        app.Sockets.HomeSteps.Add(
            new HomeStep("CookRushGreeting", () => rush.IsGreetingDue && !rush.IsClaimReady && !rush.IsWaitingForLevels,
                shown.UnlockedBtnClick),
            HomeStepOrder.News + 10);

        SideButtonState? CheckNewKeyWordOn(SideButtonState state) =>
            rush.IsGreetingDue ? state with { Mark = ui.Texts["Lesson/New"].ToString() } : state;

        Popup OnButtonClick_EventButton()
        {
            // The break after a rush may have ended while the player stood on the home screen.
            events.CheckForTodayEvents();
            if (rush.AreRewardsClaimed) return new Vexo_CookRushEventEndPanel(ui, rush);
            if (rush.IsGreetingDue && !rush.IsClaimReady) return new Vexo_CookRushEventUnlockUIView(ui, rush, Shown!);
            return new Vexo_CookRushEventUIView(ui, rush, Shown!);
        }
    }
}
