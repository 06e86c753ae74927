using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>Shows one area of a board: the first square of each comes to the same place, and all else lies in the dark.</summary>
internal sealed class MultiBoardMaskHandler : Node
{
    /// <summary>How much is seen beyond the board's own edge, in squares: exits and machines stand there.</summary>
    private const float Frame = 0.5f;

    /// <summary>How much round an area is bright: its frame, or only a seam where the next one touches it.</summary>
    private const float Margin = 0.4f;
    private const float Seam = 0.1f;

    /// <summary>
    /// How far what is bright reaches over the edge of the window, and the dark once more: soft edges in one place leave a hairline.
    /// </summary>
    private const float Beyond = 4;

    private const double TweenTime = 0.1;

    private readonly Level level;
    private readonly BoardAreas areas;
    private readonly Node sheet;
    private readonly BoardPlan plan;
    private readonly Node window;
    private readonly Node inside;
    private readonly Dim maskImage;
    private Vector4 from;
    private Vector4? to;
    private double changedAt;

    /// <param name="sheet">The whole board.</param>
    /// <param name="room">The size of the largest area.</param>
    public MultiBoardMaskHandler(Level level, BoardAreas areas, Node sheet, BoardPlan plan, Vector2 room)
    {
        (this.level, this.areas, this.sheet, this.plan) = (level, areas, sheet, plan);
        var frame = new Vector2(Frame * plan.Square);
        (Size, Pivot, Place) = (room + 2 * frame, default, -frame);
        window = Add(new Node { Size = Size, Pivot = default, Clips = true, Corner = Margin * plan.Square });
        inside = window.Add(new Node { Size = Size, Pivot = default });
        inside.Add(sheet);
        maskImage = inside.Add(new Dim { Size = Size + new Vector2(4 * Beyond), Place = new(-2 * Beyond) });
    }

    protected override void Paint(Painter painter)
    {
        var area = level.Board.ActiveArea;
        var corner = new Vector2(Frame * plan.Square, Height - Frame * plan.Square);
        var (x, y) = areas.Slide?.At(level.Clock.Now) ?? area.StartPosition.ToVector2();
        sheet.Place = corner + new Vector2(-(float)x, (float)y) * plan.Square;

        var now = level.Clock.Now;
        var left = areas.Slide is { } slide && now < slide.EndsAt
            ? level.Board.BoardBaseAreas.FirstOrDefault(other => IsAt(other, slide.At(0)))
            : null;
        // While the board slides, the light keeps the shape of the area that was left.
        var wanted = left is null ? BoardAreaGetMaskSize(area, reachesEdges: true) : BoardAreaGetMaskSize(left, reachesEdges: false);
        if (wanted != to) (from, to, changedAt) = (to is null ? wanted : Bright(now), wanted, now);
        var bright = Bright(now);
        var origin = corner + new Vector2(2 * Beyond);
        maskImage.Holes = [new(origin.X - bright.X, origin.Y - bright.Y, bright.X + bright.Z, bright.Y + bright.W, window.Corner)];
        FitWindow(area, isSliding: left is not null);
    }

    /// <summary>Towards other areas the window ends with the margin: a sliver of dark would look like a line.</summary>
    private void FitWindow(MultiBoardBaseModel area, bool isSliding)
    {
        var (start, end) = (area.StartPosition, area.EndPosition);
        var before = new Vector2(Cut(start.SquareCol > 0), Cut(end.SquareRow < plan.Rows - 1));
        var behind = new Vector2(Cut(end.SquareCol < plan.Columns - 1), Cut(start.SquareRow > 0));
        (window.Place, window.Size, inside.Place) = (before, Size - before - behind, -before);

        float Cut(bool goesOn) => goesOn || isSliding ? (Frame - Margin) * plan.Square : 0;
    }

    private static bool IsAt(MultiBoardBaseModel area, (double X, double Y) place) =>
        area.StartPosition.ToVector2() == place;

    private Vector4 Bright(double now) => Vector4.Lerp(from, to!.Value, (float)Math.Min(1, (now - changedAt) / TweenTime));

    /// <summary>How far the light reaches from the area's first corner: to the left, up, to the right and down.</summary>
    /// <param name="reachesEdges">Where the board ends, it goes on to the window's edge: machines may stand there.</param>
    private Vector4 BoardAreaGetMaskSize(MultiBoardBaseModel area, bool reachesEdges)
    {
        var (width, height) = (area.Columns * plan.Square, area.Rows * plan.Square);
        var (frame, margin, seam) = (Frame * plan.Square + Beyond, Margin * plan.Square + Beyond, Seam * plan.Square);
        return new(
            Reach(area.StartPosition.SquareCol > 0, 0, frame),
            Reach(area.EndPosition.SquareRow < plan.Rows - 1, height, Height + 2 * Beyond - frame),
            Reach(area.EndPosition.SquareCol < plan.Columns - 1, width, Width + 2 * Beyond - frame),
            Reach(area.StartPosition.SquareRow > 0, 0, frame));

        float Reach(bool goesOn, float own, float edge) =>
            !goesOn && reachesEdges ? edge : own + (goesOn && !area.IsSeparated ? seam : margin);
    }
}
