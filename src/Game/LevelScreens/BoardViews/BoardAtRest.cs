using Dornapel.Game.Engine;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>A whole board at rest, with squares of any size. It follows no events, and leaves out what only a play shows.</summary>
public sealed class BoardAtRest : Node
{
    /// <param name="hasAllLayers">If false, only the blocks are drawn.</param>
    public BoardAtRest(Level level, Stage stage, BoardPlan plan, BlockLayout layout, bool hasAllLayers = true)
    {
        Size = plan.Size;
        Pivot = TopLeft;
        var pictures = new BoardPictures(stage.Gallery);
        var brush = new BoardBrush(plan, pictures, new(level, plan, pictures, layout), level.Clock);
        if (hasAllLayers) AddLayers(this, level, brush, stage.Lettering, keepsPictures: false);
        else Add(new BoardBlocks(level, brush, stage.Lettering));
    }

    /// <summary>Adds the layers of a board to a sheet, from the bottom up. Returns the lowest layer, the ground.</summary>
    /// <param name="keepsPictures">Whether layers that never change are cached. A board at rest is cached as a whole instead.</param>
    internal static MyBoardSquaresView AddLayers(Node sheet, Level level, BoardBrush brush, Lettering lettering, bool keepsPictures = true)
    {
        var ground = sheet.Add(new MyBoardSquaresView(level, brush) { Size = sheet.Size, Pivot = TopLeft, IsStill = keepsPictures });
        sheet.Add(new BackCarpetClothBordersView(level.Board, brush));
        if (level.Board.GetAllSquares.Any(square => square.Belt is not null))
            sheet.Add(new TransporterObstacleBordersView(level.Board, brush)
            { Size = sheet.Size, Pivot = TopLeft, IsStill = keepsPictures });
        sheet.Add(new BoardLowLayer(level, brush));
        sheet.Add(new MyBoardItemSquareView(level, brush));
        sheet.Add(new RibbonBorderView(level, brush));
        sheet.Add(new BoardBlocks(level, brush, lettering));
        sheet.Add(new DropCandyItemContainerView(level, brush));
        sheet.Add(new MyBoardBorderView(level.Board, brush));
        sheet.Add(new RopeItemView(level.Board, brush));
        sheet.Add(new BoardSigns(level, brush));
        return ground;
    }
}
