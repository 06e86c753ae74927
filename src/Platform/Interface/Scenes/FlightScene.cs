/*
 * Moves a star along a curved route through a world wider than the window, while the camera pans
 * to the same end point. Both motions take 0.8 seconds, which leaves them time to finish before
 * the expectation is due after StepTime.
 */
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface.Scenes;

/// <summary>A star flies through a world wider than the window, and the camera follows it.</summary>
public sealed class FlightScene : SmallScene
{
    protected override void Build()
    {
        var world = Stage.Root.Add(new Camera(2200, Stage.Height));
        world.Add(new Sprite(Stage.Gallery["backdrops/Wallpaper"]) { Size = world.Size, Anchor = new(0.5f) });
        var star = new Sprite(Stage.Gallery["drops/YellowColor"]) { Place = new(300, 1500) };
        // The trail asks for the star's place through a lambda, so it keeps up as the star moves.
        world.Add(new Trail(() => star.Place) { Colour = Colour.Of("#ffd95a"), Thickness = 90 });
        world.Add(star);
        world.Focus = star.Place;

        Step("fly", () =>
        {
            star.Begin().Follow(Route.Through(star.Place, new(900, 700), new(1300, 1300), new(1800, 600)), 0.8);
            world.LookAt(1800, 600, zoom: 1, seconds: 0.8);
        });
        // The route ends at exactly 1800, so X can be compared without a tolerance.
        Expect("the star has arrived, and is in view", () => Stage.Root.Covers(MiddleOf(star)) && star.X == 1800);
        Step("land hard", () => world.Begin().Shake(40, 0.5));
    }
}
