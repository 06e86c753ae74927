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
    private static readonly Vector2 SizeBetweenShelves =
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
    private Vector4 oldEdges;
    private Vector4? newEdges;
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
        if (wanted != newEdges)
        {
            oldEdges = newEdges is null ? wanted : EdgesAt(now);
            newEdges = wanted;
            changedAt = now;
        }
        Show(EdgesAt(now));
    }

    private void Show(Vector4 edges)
    {
        window.Place = new(edges.X, edges.Y);
        window.Size = new(edges.Z - edges.X, edges.W - edges.Y);
        inside.Place = -window.Place;
    }

    private Vector4 EdgesAt(double now) =>
        Vector4.Lerp(oldEdges, newEdges!.Value, (float)Math.Min(1, (now - changedAt) / TweenSeconds));

    private Vector4 SlideWindow
    {
        get
        {
            var centre = Size / 2;
            var reach = SizeBetweenShelves / 2;
            return new(centre.X - reach.X, centre.Y - reach.Y, centre.X + reach.X, centre.Y + reach.Y);
        }
    }

    /// <summary>Returns the left, upper, right and lower edge of what is visible while an area is played.</summary>
    private Vector4 BoardAreaGetMaskSize(MultiBoardBaseModel area)
    {
        var start = area.StartPosition;
        var end = area.EndPosition;
        var left = Margin * plan.Square;
        var bottom = Height - Margin * plan.Square;
        return new(
            left - VisibleBeyond(right: -1, up: 0),
            bottom - area.Rows * plan.Square - VisibleBeyond(right: 0, up: 1),
            left + area.Columns * plan.Square + VisibleBeyond(right: 1, up: 0),
            bottom + VisibleBeyond(right: 0, up: -1));

        float VisibleBeyond(int right, int up)
        {
            // There is a neighbour if this area would overlap another one after moving a square that way.
            var hasNeighbour = level.Board.BoardBaseAreas.Any(other => other.Index != area.Index
                && other.StartPosition.SquareCol <= end.SquareCol + right && other.EndPosition.SquareCol >= start.SquareCol + right
                && other.StartPosition.SquareRow <= end.SquareRow + up && other.EndPosition.SquareRow >= start.SquareRow + up);
            return (hasNeighbour ? Seam : Margin) * plan.Square;
        }
    }
}
