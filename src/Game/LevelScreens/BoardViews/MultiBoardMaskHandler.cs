using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>
/// Shows one area of a board, and only a narrow strip of its neighbours. The first square of every area is at the same place.
/// </summary>
internal sealed class MultiBoardMaskHandler : Node
{
    /// <summary>The visible margin around the board, in squares. Exits and machines stand there.</summary>
    private const float Margin = 0.5f;

    /// <summary>The visible part of a neighbouring area, in squares.</summary>
    private const float Seam = 0.1f;

    private const float Rounding = 0.4f;

    /// <summary>While the board slides, it can be seen everywhere between the baker's shelf and the boosters' shelf.</summary>
    private static readonly Vector2 BetweenShelves =
        new(Stage.Width, Stage.Height - 2 * GamePlayCharacterPlayAnimationManager.ShelfTop);

    private const double TweenSeconds = 0.1;

    /// <summary>A layer over the whole board, which isn't cut off at the edge of the area.</summary>
    public Node Sky { get; }

    private readonly Level level;
    private readonly BoardAreas areas;
    private readonly Node sheet;
    private readonly BoardPlan plan;
    private readonly Node window;
    private readonly Node inside;
    private Vector4 from;
    private Vector4? to;
    private double changedAt;

    /// <param name="sheet">The whole board.</param>
    /// <param name="areaSize">The size of the largest area.</param>
    public MultiBoardMaskHandler(Level level, BoardAreas areas, Node sheet, BoardPlan plan, Vector2 areaSize)
    {
        this.level = level;
        this.areas = areas;
        this.sheet = sheet;
        this.plan = plan;
        var margin = new Vector2(Margin * plan.Square);
        Size = areaSize + 2 * margin;
        Pivot = TopLeft;
        Place = -margin;
        window = Add(new Node { Pivot = TopLeft, HidesOverflow = true, Corner = Rounding * plan.Square });
        inside = window.Add(new Node { Size = Size, Pivot = TopLeft });
        inside.Add(sheet);
        Sky = Add(new Node { Size = sheet.Size, Pivot = sheet.Pivot });
    }

    protected override void Paint(Painter painter)
    {
        var area = level.Board.ActiveArea;
        var now = level.Clock.Now;
        var (x, y) = areas.Slide?.At(now) ?? area.StartPosition.ToVector2();
        sheet.Place = new Vector2(Margin * plan.Square, Height - Margin * plan.Square) + new Vector2(-(float)x, (float)y) * plan.Square;
        Sky.Place = sheet.Place;

        var isSliding = areas.Slide is { } slide && now < slide.EndsAt;
        var wanted = isSliding ? SlideWindow : BoardAreaGetMaskSize(area);
        if (wanted != to)
        {
            from = to is null ? wanted : At(now);
            to = wanted;
            changedAt = now;
        }
        Show(At(now));
    }

    private void Show(Vector4 edges)
    {
        window.Place = new(edges.X, edges.Y);
        window.Size = new(edges.Z - edges.X, edges.W - edges.Y);
        inside.Place = -window.Place;
    }

    private Vector4 At(double now) => Vector4.Lerp(from, to!.Value, (float)Math.Min(1, (now - changedAt) / TweenSeconds));

    private Vector4 SlideWindow => new Vector4(
        Width - BetweenShelves.X, Height - BetweenShelves.Y, Width + BetweenShelves.X, Height + BetweenShelves.Y) / 2;

    /// <summary>Returns the left, upper, right and lower edge of what is visible while an area is played.</summary>
    private Vector4 BoardAreaGetMaskSize(MultiBoardBaseModel area)
    {
        var start = area.StartPosition;
        var end = area.EndPosition;
        var x = Margin * plan.Square;
        var y = Height - Margin * plan.Square;
        return new(
            x - Reach(-1, 0), y - area.Rows * plan.Square - Reach(0, 1),
            x + area.Columns * plan.Square + Reach(1, 0), y + Reach(0, -1));

        float Reach(int right, int up)
        {
            var isTouched = level.Board.BoardBaseAreas.Any(other => other.Index != area.Index
                && other.StartPosition.SquareCol <= end.SquareCol + right && other.EndPosition.SquareCol >= start.SquareCol + right
                && other.StartPosition.SquareRow <= end.SquareRow + up && other.EndPosition.SquareRow >= start.SquareRow + up);
            return (isTouched ? Seam : Margin) * plan.Square;
        }
    }
}
