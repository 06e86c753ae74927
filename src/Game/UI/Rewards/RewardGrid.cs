using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Shows a list of rewards as cells, in centred rows.</summary>
public class RewardGrid : Node
{
    public IReadOnlyList<RewardCell> Cells { get; }

    /// <param name="size">The size of a cell.</param>
    /// <param name="hasPlusSigns">Whether there are plus signs between the cells of a row.</param>
    public RewardGrid(Ui ui, RewardList rewards, float size = 160, int maxItemCountInRow = 4, bool hasPlusSigns = false)
    {
        var step = size * new Vector2(hasPlusSigns ? 1.4f : 1.14f, 1.14f);
        var rows = rewards.Chunk(maxItemCountInRow).ToList();
        Size = rows.Count == 0 ? Vector2.Zero : new Vector2(rows[0].Length - 1, rows.Count - 1) * step + new Vector2(size);
        var cells = new List<RewardCell>();
        foreach (var (y, row) in rows.Index())
        {
            foreach (var (x, reward) in row.Index())
            {
                var place = new Vector2(Width / 2 + (x - (row.Length - 1) / 2f) * step.X, size / 2 + y * step.Y);
                cells.Add(Add(new RewardCell(ui, reward, size) { Place = place }));
                if (!hasPlusSigns || x == 0) continue;
                Add(new Label(ui.Stage.Lettering, "+", size * 0.45f) { Place = place - new Vector2(step.X / 2, 0), Colour = Ink.Caramel });
            }
        }
        Cells = cells;
    }
}
