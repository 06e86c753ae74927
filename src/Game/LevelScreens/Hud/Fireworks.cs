using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>Sprinkles that burst over the kitchen from a win until its reward is shown, so that the screen never stands still.</summary>
internal sealed class Fireworks : Node
{
    private const double SecondsBetweenBursts = 0.22;

    public Fireworks(Stage stage, Match3GameplayStateManager state, BurstLibrary bursts)
    {
        var dice = new Dice(3);
        // Sprinkles are hard to see on a bright board.
        var night = Add(new Dim { Colour = Colour.Of("#2a0a3080"), Opacity = 0 });
        var particles = Add(new Particles(stage.Gallery, dice));
        state.StepChanged += OnStepChanged;
        Life.AtEnd(() => state.StepChanged -= OnStepChanged);

        void OnStepChanged(PlayStep step)
        {
            night.FadeTo(step == PlayStep.GoalsComplete ? 1 : 0, 0.25);
            if (step == PlayStep.GoalsMet) Clock.Run(Shoot(), Life);
        }

        IEnumerable<Wait> Shoot()
        {
            for (var side = 1; state.Step is PlayStep.GoalsMet or PlayStep.GoalsComplete or PlayStep.Bonus; side = -side)
            {
                // During the bonus, the board has fireworks of its own, so these burst higher up on the screen.
                var isBonus = state.Step == PlayStep.Bonus;
                var x = Stage.Width / 2 + side * dice.Between(120, 420);
                var y = isBonus ? dice.Between(80, 400) : dice.Between(250, 1400);
                particles.Play(bursts["Firework"], (float)x, (float)y);
                if (!isBonus) stage.Sound("LevelCompleteFireWork");
                yield return Wait.Seconds(isBonus ? 2 * SecondsBetweenBursts : SecondsBetweenBursts);
            }
        }
    }
}
