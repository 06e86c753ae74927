using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class LevelEntryStripsScene : RivalScene
{
    protected override void Build()
    {
        var battle = Fight(timeShare: 0.4, points: 4);
        var spring = Spring();
        var race = Race();
        var dash = App.Find<LeaderboardEventsFeature>()!.BombDash!;

        // Race() has moved the calendar to a day on which only the race runs. Bomb dash and the chef battle are started again; Spring
        // Masters stays ended.
        battle.Event.Controller.ClearDataKey();
        Events.BeginNow(EventKeys.BombDash);
        Events.BeginNow(EventKeys.ChefBattle);
        battle.Event.Controller.ActivateLightningClash();
        battle.Event.Controller.IncreaseScore(4);

        // Gives the duel's rival time to score.
        Game.Calendar.Jump(TimeSpan.FromMinutes(12));

        var raceStrip = Add(new Vexo_CommonEventSidePanel(race), 540, 300);
        Add(new Vexo_CommonEventSidePanel(spring), 540, 740);
        Add(new Vexo_CommonEventSidePanel(dash), 540, 1180);
        Add(new Vexo_ChefBattleLevelSidePanel(battle, battle.Event.Controller.Duel!), 540, 1620);

        Step("start the race", () => Click(raceStrip.StartButton!));
        Expect("the track opens, and the strip shows the five chefs",
            () => Ui.Panels is [Vexo_ChefRace_PlayAreaPopup] && raceStrip.StartButton is null);
    }
}
