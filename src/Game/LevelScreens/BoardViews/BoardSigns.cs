using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The signs of exits, portals and belts. They lie on the edges of squares, where no sweet hides them.</summary>
internal sealed class BoardSigns(Level level, BoardBrush brush) : Node
{
    /// <summary>The duration of an arrow's nod, and its distance in squares.</summary>
    private const double NodSeconds = 1.2;
    private const double NodDistance = 0.04;

    /// <summary>The distance from the middle of a square, in squares.</summary>
    private const double PortalDistance = 0.6;
    private const double ExitDistance = 0.66;

    private const float ExitSize = 0.54f;

    private readonly List<(MyCandyPortalView End, Picture Mouth)> portals =
        MyCandyPortalView.Find(level).ConvertAll(end => (end, brush.Pictures[$"board/Portal{end.Colour}"]));

    protected override void Paint(Painter painter)
    {
        var nod = NodDistance * Math.Sin(level.Clock.Now * 2 * Math.PI / NodSeconds);
        foreach (var (end, mouth) in portals)
        {
            var distanceAlongPath = end.IsWayIn ? PortalDistance : -PortalDistance;
            brush.Draw(painter, mouth, end.At(distanceAlongPath));
            brush.Draw(painter, brush.Pictures["board/PortalArrow"], end.At(distanceAlongPath + nod));
        }
        foreach (var square in level.Board.GetAllSquares)
        {
            // Where a belt enters a portal, the portal already has an arrow.
            if (square.Belt is { IsTransporterEnter: false } belt) DrawArrow(painter, belt, 0.5 + nod);
            if (!square.IsExitZone) continue;
            var point = brush.Plan.PointOf(square.Pos.SquareCol, square.Pos.SquareRow - ExitDistance - nod);
            var side = ExitSize * brush.Plan.Square;
            painter.Draw(brush.Pictures["board/ExitSign"], point.X, point.Y, side, side, isMoving: true);
        }
    }

    private void DrawArrow(Painter painter, TransporterObstacleModel belt, double share)
    {
        var from = belt.Position;
        var step = belt.Next.Position - belt.Position;
        var place = Stance.At(from.SquareCol + step.SquareCol * share, from.SquareRow + step.SquareRow * share);
        brush.Draw(painter, brush.Pictures["obstacles/TransporterArrow"], place.Turned((float)belt.ArrowTurn));
    }
}
