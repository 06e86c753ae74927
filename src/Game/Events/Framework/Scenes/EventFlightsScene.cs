namespace Dornapel.Game.Events.Framework;

/// <summary>The points of several events fly to their buttons together.</summary>
public sealed class EventFlightsScene : AllEventsScene
{
    protected override void Build()
    {
        Fill(level: 27);
        OpenHome();

        Step("come home from a won level", () =>
        {
            // The button of booster rush shows no progress, but points can fly to it too.
            var flying = Events.Shown.Where(one => one.State?.Progress is not null || one.Face.Name == "Booster Rush");
            foreach (var (number, one) in flying.Index()) one.Rules.LastAddedProgress = 1 + 9 * number;
            App.Home.Steps!.OnPlayLevelSceneStartAnimationSystem();
        });
        LetTimePass("wait");
        LetTimePass("wait on");
        Expect("all have landed", () => Events.AllMyEventsGameObject.All(one => one.LastAddedProgress == 0));
    }
}
