using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The marks above the board: the selection, the hint, and short effects.</summary>
internal sealed class BoardMarks(Level level, BoardBrush brush) : Node
{
    private const double HintPulseSeconds = 1.2;

    protected override void Paint(Painter painter)
    {
        if (level.Controls.SelectedPos is { } selected) brush.Draw(painter, "board/Selection", selected.SquareCol, selected.SquareRow);

        var glow = 0.65f + 0.35f * (float)Math.Sin(level.Clock.Now * 2 * Math.PI / HintPulseSeconds);
        foreach (var pos in level.Hints.MarkedSquares) brush.Draw(painter, "board/HintMarker", pos.SquareCol, pos.SquareRow, glow);

        foreach (var effect in level.Effects)
        {
            var isOnOtherLayer =
                effect is GoalFlight or { Name: MyMatch3BoosterManager.FlyOver } || DropCandyItemContainerView.IsSinking(effect);
            if (isOnOtherLayer) continue;
            var (x, y) = effect.Motion?.At(level.Clock.Now) ?? effect.Place;
            // Effects that fly over the board cast a shadow to their lower right. Rows are counted upwards.
            if (effect.Motion is CurvedMotion) brush.Draw(painter, "effects/Shadow", x + 0.12, y - 0.4);
            brush.Draw(painter, effect, Stance.At(x, y));
        }
    }
}
