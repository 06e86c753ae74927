using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>Shows one area of a board. The first square of every area is at the same place, and neighbouring areas are dark.</summary>
internal sealed class MultiBoardMaskHandler : Node
{
    /// <summary>The visible margin around the board, in squares. Exits and machines stand there.</summary>
    private const float Margin = 0.5f;

    /// <summary>The visible part of a neighbouring area, in squares.</summary>
    private const float Seam = 0.1f;

    private const float Rounding = 0.4f;

    /// <summary>A distance beyond everything on the surface.</summary>
    private const float Away = 2000;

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
    private readonly Dim maskImage;
    private Sight from;
    private Sight? to;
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
        maskImage = inside.Add(new Dim { Size = Size + new Vector2(2 * Away), Place = new(-Away) });
        Sky = Add(new Node { Size = sheet.Size, Pivot = sheet.Pivot });
    }

    protected override void Paint(Painter painter)
    {
        var area = level.Board.ActiveArea;
        var now = level.Clock.Now;
        var (x, y) = areas.Slide?.At(now) ?? area.StartPosition.ToVector2();
        sheet.Place = new Vector2(Margin * plan.Square, Height - Margin * plan.Square) + new Vector2(-(float)x, (float)y) * plan.Square;
        Sky.Place = sheet.Place;

        // While the board slides, none of it is dark, because the dark part would hang over the shelf and the room like a bar.
        var isSliding = areas.Slide is { } slide && now < slide.EndsAt;
        var wanted = isSliding
            ? new Sight(SlideWindow, Light: new(-Away, -Away, Width + Away, Height + Away))
            : new Sight(WindowOf(area), BoardAreaGetMaskSize(area));
        if (wanted != to)
        {
            from = to is null ? wanted : At(now);
            to = wanted;
            changedAt = now;
        }
        var hasGaps = !isSliding && !area.IsSeparated;
        Show(At(now), hasGaps ? FindGaps(area, At(now).Light) : []);
    }

    private void Show(Sight sight, IEnumerable<Hole> gaps)
    {
        var edges = sight.Window;
        var light = sight.Light;
        window.Place = new(edges.X, edges.Y);
        window.Size = new(edges.Z - edges.X, edges.W - edges.Y);
        inside.Place = -window.Place;
        maskImage.Holes = [new(light.X + Away, light.Y + Away, light.Z - light.X, light.W - light.Y, window.Corner), .. gaps];
    }

    /// <summary>
    /// Returns what lies to the left and right of the board in the rows directly above and below an area. These gaps stay bright,
    /// because only the board itself is darkened.
    /// </summary>
    private IEnumerable<Hole> FindGaps(MultiBoardBaseModel area, Vector4 light)
    {
        foreach (var row in (int[])[area.StartPosition.SquareRow - 1, area.EndPosition.SquareRow + 1])
        {
            var columns = Enumerable.Range(0, area.Columns).Where(x => level.Board[area.StartPosition.SquareCol + x, row].IsBase).ToList();
            if (columns.Count == 0) continue;
            var isBelow = row < area.StartPosition.SquareRow;
            var top = isBelow ? light.W + Away : 0;
            var bottom = isBelow ? Height + 2 * Away : light.Y + Away;
            var left = columns[0] + Margin - BoardPlan.Frame;
            var right = columns[^1] + 1 + Margin + BoardPlan.Frame;
            yield return new(0, top, left * plan.Square + Away, bottom - top);
            yield return new(right * plan.Square + Away, top, Width + 2 * Away, bottom - top);
        }
    }

    private Sight At(double now)
    {
        var part = (float)Math.Min(1, (now - changedAt) / TweenSeconds);
        return new(Vector4.Lerp(from.Window, to!.Value.Window, part), Vector4.Lerp(from.Light, to.Value.Light, part));
    }

    private Vector4 SlideWindow => new Vector4(
        Width - BetweenShelves.X, Height - BetweenShelves.Y, Width + BetweenShelves.X, Height + BetweenShelves.Y) / 2;

    private Vector4 WindowOf(MultiBoardBaseModel area) => Around(area, isTouched => (isTouched ? Seam : Margin) * plan.Square);

    /// <summary>
    /// Returns the bright part. It reaches a little beyond the visible part of the next area, or its edge would be a thin dark line.
    /// </summary>
    private Vector4 BoardAreaGetMaskSize(MultiBoardBaseModel area) =>
        Around(area, isTouched => isTouched && !area.IsSeparated ? 1.5f * Seam * plan.Square : Away);

    /// <summary>Returns the left, upper, right and lower edge of a frame around an area.</summary>
    /// <param name="reach">The distance from a side to the frame, depending on whether another area touches that side.</param>
    private Vector4 Around(MultiBoardBaseModel area, Func<bool, float> reach)
    {
        var start = area.StartPosition;
        var end = area.EndPosition;
        var x = Margin * plan.Square;
        var y = Height - Margin * plan.Square;
        return new(
            x - reach(IsTouched(-1, 0)), y - area.Rows * plan.Square - reach(IsTouched(0, 1)),
            x + area.Columns * plan.Square + reach(IsTouched(1, 0)), y + reach(IsTouched(0, -1)));

        bool IsTouched(int right, int up) => level.Board.BoardBaseAreas.Any(other => other.Index != area.Index
            && other.StartPosition.SquareCol <= end.SquareCol + right && other.EndPosition.SquareCol >= start.SquareCol + right
            && other.StartPosition.SquareRow <= end.SquareRow + up && other.EndPosition.SquareRow >= start.SquareRow + up);
    }

    /// <summary>The visible part of the board, and the bright part of that. Each has a left, upper, right and lower edge.</summary>
    private readonly record struct Sight(Vector4 Window, Vector4 Light);
}
