/*
 * Connects the rules of the star bag to the home screen. PlugInto reads the figures, creates the
 * controller and registers it with the sockets; without valid figures it registers nothing. Won
 * levels raise both the stored stars and starToAnimate. Back home, AnimateStar lets stars fly and
 * lowers starToAnimate as they land. The button shows the stored stars minus that number, so it
 * fills up with the landings.
 */
using Dornapel.Game.App;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>The star bag: a side button. Newly won stars fly into it when the player comes home.</summary>
public sealed class StarBagFeature : IFeature
{
    public const string ButtonName = "Star bag";

    /// <summary>The largest number of stars that fly one by one. If there are more, several stars share a flight.</summary>
    private const int MaxFlights = 5;

    private const double SecondsBetweenFlights = 0.3;

    /// <summary>Null if the figures of the star bag are invalid.</summary>
    public StarBagController? Bag { get; private set; }

    public void PlugInto(GameApp app)
    {
        var ui = app.Ui;
        var sockets = app.Sockets;
        if (app.Game.Figures.Read<StarBagData>() is not { } data) return;
        var bag = new StarBagController(app, data);
        Bag = bag;
        sockets.LevelListeners.Add(bag, LevelListenerOrder.Last);
        sockets.SideButtons.Add(
            new(ButtonName, "shop/SideStarBag", DecideStarButton, ClickOnOpenStarBag), SideOrder.StarBag);
        sockets.HomeSteps.Add(
            new HomeStep("StarBag", () => bag.starToAnimate > 0, whenDone => AnimateStar(app, bag, whenDone)) { Panels = 0 },
            HomeStepOrder.Progress);
        sockets.TesterActions.Add(new("Star bag", "Add 10 stars", () =>
        {
            bag.AddStars(10);
            bag.starToAnimate = 0; // These stars don't fly.
        }));

        SideButtonState? DecideStarButton()
        {
            if (bag.MyBtnMode == StarBagController.buttonMode.locked)
                return new() { IsLocked = true, Caption = ui.Texts["Gift/Level", data.FirstLevel] };
            // With 22 stars stored and 4 yet to fly, the button shows 18. A click would already
            // open a bag that needs 20, because Open goes by the stored stars.
            var shownStars = Math.Max(0, bag.CurrentArchivedStar - bag.starToAnimate);
            var nextRequiredStarTarget = bag.CalculateNextRequiredStar();
            // This comes before the check for remaining levels, so a full bag can still be
            // collected after the last level.
            if (shownStars >= nextRequiredStarTarget) return new() { CanCollect = true, Caption = ui.Texts["Open"] };
            if (!app.Levels.IsAnyLeft) return new() { Caption = ui.Texts["Home/MoreSoon"] };
            return new() { Progress = shownStars / (float)nextRequiredStarTarget, Caption = $"{shownStars}/{nextRequiredStarTarget}" };
        }

        void ClickOnOpenStarBag()
        {
            var missing = bag.CalculateNextRequiredStar() - bag.CurrentArchivedStar;
            // Open itself decides whether there are enough stars. The branches below only look for
            // the reason of a refusal, and a locked bag comes first because its star count doesn't
            // matter yet.
            var granted = bag.Open();
            if (granted is not null) ui.Open(new StarBagGiftScript(app, granted, isSantaBag: false));
            else if (bag.MyBtnMode == StarBagController.buttonMode.locked) ui.Toast(ui.Texts["StarBag/Locked", data.FirstLevel]);
            else if (!app.Levels.IsAnyLeft) ui.Toast(ui.Texts["LastLevel/Text"]);
            else ui.Toast(ui.Texts[missing == 1 ? "StarBag/GatherOne" : "StarBag/Gather", missing]);
        }
    }

    /// <summary>
    /// Needs starToAnimate above zero, or the division below fails; the condition of the home step
    /// ensures that. The method calls whenDone at once if there is no button, and otherwise when
    /// the last star lands.
    /// </summary>
    private static void AnimateStar(GameApp app, StarBagController bag, Action whenDone)
    {
        if (app.Home.Find(ButtonName) is not SideButton starBagButton)
        {
            // Clearing the number keeps the home step from being due again for these stars.
            bag.starToAnimate = 0;
            whenDone();
            return;
        }

        var flights = Math.Min(bag.starToAnimate, MaxFlights);
        // The division rounds down, and the last landing takes the rest. With 12 stars, 5 flights
        // carry 2 each: the number falls to 10, 8, 6 and 4, and then straight to 0.
        var starsPerFlight = bag.starToAnimate / flights;
        var flightsLeft = flights;
        app.Ui.Stage.Sound("HammerSpkMainScreen");
        for (var i = 0; i < flights; i++)
        {
            app.Game.Clocks.Real.After(
                i * SecondsBetweenFlights,
                () => app.Ui.ItemMover.SpawnAndMoveStar(starBagButton, Land, sound: "UIStarCollectChest"),
                starBagButton.Life);
        }

        void Land()
        {
            flightsLeft--;
            var isLast = flightsLeft <= 0;
            bag.starToAnimate = isLast ? 0 : Math.Max(0, bag.starToAnimate - starsPerFlight);
            // The button may have left the stage during the flight. The last landing must still
            // call whenDone.
            if (starBagButton.IsOnStage) starBagButton.Refresh();
            if (isLast) whenDone();
        }
    }
}
