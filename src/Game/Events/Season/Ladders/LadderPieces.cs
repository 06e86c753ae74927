using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Season;

/// <summary>What the screens of the ladders and of the booster rush have in common.</summary>
public static class LadderPieces
{
    extension(Ui ui)
    {
        /// <summary>A step's number on a disc, which is green once the step is reached.</summary>
        public Sprite StepDisc(int number, bool isGreen, float size)
        {
            var disc = ui.Picture(isGreen ? "season/FeastStepDone" : "season/FeastStep", size);
            disc.Add(ui.Heading($"{number}", size * 0.42f, isGreen ? Theme.Green : Theme.Blue)).Anchor = new(0.5f, 0.47f);
            return disc;
        }

        /// <summary>Rays that turn behind the middle of whatever they are added to.</summary>
        public Sprite TurningRays(float size, float opacity = 1)
        {
            var rays = ui.Picture("effects/Sunburst", size);
            (rays.Anchor, rays.Floats, rays.Order, rays.Opacity, rays.Clock) = (new(0.5f), true, -1, opacity, ui.Stage.Clocks.Real);
            rays.Rotate(-12);
            return rays;
        }

        /// <summary>A picture before turning rays, for a greeting or a result.</summary>
        public Node Showpiece(string picture, float size)
        {
            var holder = new Node { Size = new(size), Clock = ui.Stage.Clocks.Real };
            holder.Add(ui.TurningRays(size * 1.7f));
            var piece = holder.Add(ui.Picture(picture, size));
            piece.Anchor = new(0.5f);
            piece.TurnTo(4, 1.1, AutoEase.SineInOut).Then().TurnTo(-4, 1.1, AutoEase.SineInOut).Loop();
            return holder;
        }
    }

    /// <summary>Testers can add points, which fly home as after a level, and empty the ladder.</summary>
    public static void AddTesterActions(this ShownEvent shown, LadderEvent ladder, params IEnumerable<int> amounts)
    {
        var app = ladder.Events.App;
        foreach (var amount in amounts)
            app.Sockets.TesterActions.Add(new(shown.Face.Name, $"Add {amount}", () =>
            {
                ladder.AddProgress(amount);
                app.Home.Steps?.OnPlayLevelSceneStartAnimationSystem();
            }));
        app.Sockets.TesterFields.Add(new(shown.Face.Name, shown.Face.Token ?? "editor/IconGoals", "Add", amount =>
        {
            if (amount <= 0 || !shown.IsReachable) return null;
            ladder.AddProgress(amount);
            return $"{shown.Face.Name} has {amount} more";
        }));
        app.Sockets.TesterActions.Add(new(shown.Face.Name, "Clear", () =>
        {
            ladder.StartOver();
            app.Ui.Toast("Cleared Data");
        }));
    }
}
