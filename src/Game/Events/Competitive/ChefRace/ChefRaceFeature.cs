/*
 * Registers the chef race with the app by joining its controller, look and track page into one
 * contest. Contest stays null if the services or the race's figures are unavailable. Otherwise the
 * contest also gets a level strip, which takes its text and theme from the look.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Competitive;

public sealed class ChefRaceFeature : IFeature
{
    public Vexo_CommonEventStartCheck? Contest { get; private set; }

    public void PlugInto(GameApp app)
    {
        if (ContestServices.In(app, "chef race") is not { } services) return;
        if (app.Game.Figures.Read<Vexo_ChefRace_Scriptable>() is not { } data) return;
        // EventTarget fills the {0} in StartString. Scores go through Progress, which caps them:
        // at a target of 15, a row with 50 points reads 15/15.
        var look = new ContestLook("Chef Race", Theme.Red, "races/RaceHeader", "races/RaceFlag", ActionPicture: "people/Level",
            app.Ui.Texts[Vexo_ChefRaceController.StartString, Vexo_ChefRaceController.EventTarget])
        {
            StartWord = "ChefRace/Join",
            StripQuote = app.Ui.Texts["ChefRace/First", Vexo_ChefRaceController.EventTarget],
            // A race lasts less than an hour, so it must not start unless the player wants it to.
            StartsOnClose = false,
            ShowsWinOnPage = true,
            StripTheme = Theme.Blue,
            Emblem = () => new CarBlock(app.Ui, lane: 0) { Scale = 1.02f },
            Score = row => $"{Vexo_ChefRaceController.Progress(row)}/{Vexo_ChefRaceController.EventTarget}",
        };
        var race = new Vexo_ChefRaceController(services.Events, services.Bots, data);
        Contest = new Vexo_CommonEventStartCheck(race, look, services.Community,
            (shown, table) => new Vexo_ChefRace_PlayAreaPopup(shown, table), testPoints: (Add: 50, Remove: 2))
            .WithStrip(LevelStripOrder.ChefRace);
    }
}
