using System.Numerics;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>What was collected on its way to its goal, over everything else: a bow that starts slowly and dives into the icon.</summary>
internal sealed class GoalFlights(Level level, BoardView board, Match3TargetItemsView goals, Gallery art) : Node
{
    private const string Way = "way";

    /// <summary>How much of the way it takes to come out of something.</summary>
    private const float Emerged = 0.6f;

    protected override void Paint(Painter painter)
    {
        foreach (var effect in level.Effects)
            if (effect is GoalFlight flight) Draw(painter, flight);
    }

    private void Draw(Painter painter, GoalFlight flight)
    {
        var start = board.SurfaceOf(flight.Place.X, flight.Place.Y);
        var (end, size) = LandingOf(flight);
        var stance = Stance.At(0, 0).With(flight);
        var share = flight.Playing is { } playing ? (float)playing.Clip.PoseOf(Way, playing.Elapsed).X : 0;
        var place = Bow(start, end, share);
        // What has merged into a special sweet grows out of it, and never hides it.
        if (level.Board[(int)flight.Place.X, (int)flight.Place.Y].HasFreePowerBoost) stance = stance.Grown(Math.Min(1, share / Emerged));
        var picture = art[GoalPictures.Of(flight.Goal, flight.Look)];
        var width = float.Lerp(board.Plan.Square, size, share) * picture.Width / Math.Max(picture.Width, picture.Height);
        painter.Draw(
            picture, place.X, place.Y, width, width * picture.Height / picture.Width,
            stance.ScaleX, stance.ScaleY, stance.Turn, stance.Opacity, isMoving: true);
    }

    private (Vector2 Place, float Size) LandingOf(GoalFlight flight)
    {
        if (flight.Collector is not { } block) return goals.LandingFor(flight.Goal);
        var (x, y) = (0.0, 0.0);
        foreach (var pos in block.TemplatePositions) (x, y) = (x + pos.SquareCol, y + pos.SquareRow);
        return (board.SurfaceOf(x / block.TemplatePositions.Count, y / block.TemplatePositions.Count), board.Plan.Square);
    }

    // It sinks a little aside, away from its goal, before it rises.
    private static Vector2 Bow(Vector2 start, Vector2 end, float t)
    {
        var aside = start.X < end.X ? -1 : 1;
        var leave = start + new Vector2(aside * 130, 50);
        var arrive = end + new Vector2((start.X - end.X) * 0.35f + aside * 60, 260);
        var s = 1 - t;
        return s * s * s * start + 3 * s * s * t * leave + 3 * s * t * t * arrive + t * t * t * end;
    }
}
