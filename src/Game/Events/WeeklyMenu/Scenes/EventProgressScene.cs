/*
 * Collects six amounts about every half second until stopped, to check that the view adds pictures
 * when its own are busy and hides them after their rise.
 */
using System.Numerics;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.WeeklyMenu;

public sealed class EventProgressScene : WeeklyMenuSceneBase
{
    protected override void Build()
    {
        Serve(DayOfWeek.Wednesday, progress: 4);
        var view = Ui.FlightLayer.Add(new Vexo_EventProgressAnimationView(Ui, Menu.Events));
        view.playAnimationOnTargets.Add(new(EventGoalTarget.GreenCandy) { FetchMultiplier = _ => 2 });
        var collecting = view.Begin().Then(Collect).Wait(0.5).Loop();

        Step("stop collecting", collecting.Stop);
        Step("collect what counts and what doesn't", Collect);
        // The view starts with three pictures, so a fourth child shows that it made one while
        // those were rising.
        Expect("all that has risen is gone", () => view.Children.Count >= 4 && !view.Children.Any(popUp => popUp.IsVisible));

        void Collect()
        {
            // Wednesday's challenge counts bombs, and the view also animates green sweets. Red ones are ignored, so four pictures rise.
            EventGoalTarget[] goals = [EventGoalTarget.TNT, EventGoalTarget.GreenCandy, EventGoalTarget.RedCandy];
            // Green sweets come with 2 and 5 and rise as x4 and x10, doubled by the factor above.
            for (var i = 0; i < 6; i++)
                view.OnPlayClaimAnimation(new(goals[i % 3], i + 1), new Vector2(300 + 480 * (i % 3), 700 + 140 * i));
        }
    }
}
