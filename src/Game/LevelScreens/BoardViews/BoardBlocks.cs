using Dornapel.Platform.Interface;
using System.Globalization;
using Dornapel.Game.Blocks;
using Dornapel.Game.Engine;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The blocks that cover several squares, and the numbers on collectors.</summary>
internal sealed class BoardBlocks : Node
{
    /// <summary>The distance from the middle of a full-size plate down to its number, in squares.</summary>
    private const double NumberDepth = 0.46;
    private const float NumberSize = 0.6f;

    private readonly Level level;
    private readonly BoardBrush brush;
    private readonly List<(CandyCollectorBlockModel Collector, Label Number)> numbers = [];

    public BoardBlocks(Level level, BoardBrush brush, Lettering lettering)
    {
        this.level = level;
        this.brush = brush;
        foreach (var collector in level.Blocks.All.OfType<CandyCollectorBlockModel>())
        {
            var (x, y) = collector.Middle;
            var (size, lift) = SquareGroupBlockView.PlateOf(collector);
            // Rows are counted upwards, so a smaller Y is further down.
            var number = new Label(lettering, "", NumberSize * size * brush.Plan.Square)
            {
                Place = brush.Plan.PointOf(x, y + lift - NumberDepth * size),
                SingleLineWidth = collector.Width * brush.Plan.Square,
                Outline = Ink.Cocoa,
                OutlineWidth = 6,
                Shadow = 3,
            };
            numbers.Add((collector, Add(number)));
        }
    }

    protected override void Paint(Painter painter)
    {
        foreach (var block in level.Blocks.All) brush.Draw(painter, block);
        foreach (var (collector, number) in numbers)
            number.Text = collector.Durability == 0 ? "" : collector.Durability.ToString(CultureInfo.InvariantCulture);
    }
}
