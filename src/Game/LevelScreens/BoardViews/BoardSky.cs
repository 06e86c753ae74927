/*
 * Draws the level's fly-over effects where their motion puts them at the current clock time.
 * BoardMarks skips effects of this name, so they aren't painted twice.
 */
using Dornapel.Game.Engine;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>Effects that fly in from outside the board, and out again.</summary>
internal sealed class BoardSky(Level level, BoardBrush brush) : Node
{
    protected override void Paint(Painter painter)
    {
        foreach (var effect in level.Effects)
        {
            // Without a motion there is no place to draw at.
            if (effect is not { Name: MyMatch3BoosterManager.FlyOver, Motion: { } motion }) continue;
            var (x, y) = motion.At(level.Clock.Now);
            brush.Draw(painter, effect, Stance.At(x, y));
        }
    }
}
