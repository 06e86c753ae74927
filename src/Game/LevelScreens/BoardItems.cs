using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.LevelScreens;

/// <summary>
/// The sweets and all that lies on them, drawn from the rules' books as they stand in this very frame. Nothing is remembered
/// from one frame to the next, so the picture can't get out of step.
/// </summary>
internal sealed class BoardItems(Level level, BoardPlan plan, BoardPictures pictures) : Node
{
    /// <summary>What is larger than this is in somebody's hand, and passes in front of the others.</summary>
    private const float Lifted = 1.001f;

    private readonly List<DropCandyItemContainerModel> lifted = [];

    protected override void Paint(Painter painter)
    {
        lifted.Clear();
        foreach (var square in level.Board.AllSquares)
        {
            if (!square.IsBase || square.Container is not { } container) continue;
            if (IsLifted(container)) lifted.Add(container);
            else Draw(painter, container);
        }
        foreach (var container in lifted) Draw(painter, container);
    }

    private static bool IsLifted(DropCandyItemContainerModel container) =>
        container.Playing is { IsRunning: true } playing && playing.Clip.PoseOf("", playing.Elapsed).ScaleX > Lifted;

    private void Draw(Painter painter, DropCandyItemContainerModel container)
    {
        var entrance = EntranceOf(container);
        if (entrance is var (column, row)) painter.BeginClip(plan.PointOf(column - 1, 0).X, plan.PointOf(0, row - 0.5).Y, 3 * plan.Square, plan.Size.Y);
        var (x, y) = container.Motion?.At(level.Clock.Now) ?? (container.Home.SquareCol, container.Home.SquareRow);
        var stance = Stance.At(x, y).With(container);
        var top = container.PriorObstacle;
        if (container.Drop is { } drop && top is not { Kind.HideDrop: true }) Draw(painter, drop, pictures.Of(drop.Kind), stance);
        foreach (var obstacle in container.Obstacles)
            if (obstacle != top) Draw(painter, obstacle, pictures.Of(obstacle.Kind), stance);
        if (top is not null) Draw(painter, top, pictures.Of(top.Kind), stance);
        if (entrance is not null) painter.EndClip();
    }

    private void Draw(Painter painter, BoardItem item, Picture picture, Stance stance)
    {
        stance = stance.With(item);
        var point = plan.PointOf(stance.X, stance.Y);
        painter.Draw(
            picture, point.X, point.Y, plan.Square, plan.Square,
            stance.ScaleX, stance.ScaleY, stance.Turn + BoardPictures.TurnOf(item.Name), stance.Opacity);
    }

    /// <summary>Where it comes into the board, while it does: nothing of it shows above that square.</summary>
    private (double X, double Y)? EntranceOf(DropCandyItemContainerModel container)
    {
        if (container.Motion is not { } motion || motion.EndsAt <= level.Clock.Now) return null;
        var from = new MyBoardItemSquarePosition((int)motion.From.X, (int)motion.From.Y);
        var isEntrance = !level.Board[from].IsBase || level.Portals.IsMatch3PortalOutPoint(from + Down) || level.Board[from + Down].IsSpawnZone;
        return isEntrance ? motion.From : null;
    }
}
