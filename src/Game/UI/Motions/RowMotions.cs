using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

public static class RowMotions
{
    /// <summary>Lets the visible rows rise and fade in, one after the other.</summary>
    public static void RiseIn<TRow, TItem>(this Vexo_VerticleRecyclableScrollView<TRow, TItem> list) where TRow : Node
    {
        // Reading the size lays out the list, which makes its rows.
        _ = list.Parent?.Size;
        foreach (var (number, (_, row)) in list.Shown.Index())
        {
            row.Opacity = 0;
            // The list sets the place of a row, so the row is lowered by a pivot above its top.
            row.Begin().Wait(0.04 * number).Then().Change(0.25, t =>
            {
                row.Opacity = (float)t;
                row.Pivot = new(0, (float)(t - 1) * 40 / Math.Max(1, row.Height));
            }, AutoEase.QuadOut);
        }
    }
}
