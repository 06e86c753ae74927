using System.Numerics;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>Shows one area of a board: the first square of each comes to the same place, and all else lies in the dark.</summary>
internal sealed class BoardWindow : Node
{
    /// <summary>How much round an area is bright, in squares: its frame and signs, or only a seam where the board goes on.</summary>
    private const float Frame = 0.5f;
    private const float Seam = 0.1f;

    /// <summary>How far what is bright reaches over the edge of the window, and the dark once more: soft edges in one place leave a hairline.</summary>
    private const float Beyond = 4;

    private readonly Level level;
    private readonly BoardAreas areas;
    private readonly Node sheet;
    private readonly BoardPlan plan;
    private readonly Dim shade;

    /// <param name="sheet">The whole board.</param>
    /// <param name="room">The size of the largest area.</param>
    public BoardWindow(Level level, BoardAreas areas, Node sheet, BoardPlan plan, Vector2 room)
    {
        (this.level, this.areas, this.sheet, this.plan) = (level, areas, sheet, plan);
        var frame = new Vector2(Frame * plan.Square);
        (Size, Pivot, Place, Clips, Corner) = (room + 2 * frame, default, -frame, true, Frame * plan.Square);
        Add(sheet);
        shade = Add(new Dim { Size = Size + new Vector2(4 * Beyond), Place = new(-2 * Beyond) });
    }

    protected override void Paint(Painter painter)
    {
        var area = level.Board.ActiveArea;
        var corner = new Vector2(Frame * plan.Square, Height - Frame * plan.Square);
        var (x, y) = areas.Slide?.At(level.Clock.Now) ?? (area.Start.SquareCol, area.Start.SquareRow);
        sheet.Place = corner + new Vector2(-(float)x, (float)y) * plan.Square;

        var (left, right) = (Margin(area.Start.SquareCol > 0), Margin(area.End.SquareCol < plan.Columns - 1));
        var (bottom, top) = (Margin(area.Start.SquareRow > 0), Margin(area.End.SquareRow < plan.Rows - 1));
        var (width, height) = (area.Columns * plan.Square, area.Rows * plan.Square);
        shade.Holes = [new(corner.X - left + 2 * Beyond, corner.Y - height - top + 2 * Beyond, left + width + right, top + height + bottom, Corner)];

        float Margin(bool goesOn) => goesOn && !area.IsSeparated ? Seam * plan.Square : Frame * plan.Square + Beyond;
    }
}
