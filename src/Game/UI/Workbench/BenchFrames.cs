using System.Numerics;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Moves the gold frame from the previously chosen cell to the newly chosen one.</summary>
internal sealed class BenchFrames(Node layer)
{
    private const double GlideTime = 0.25;

    /// <summary>The cells that have lost the frame since the last call of <see cref="Glide()"/>.</summary>
    private readonly List<BenchButton> oldCells = [];

    /// <summary>The cells that were chosen since the last call of <see cref="Glide()"/>.</summary>
    private readonly List<BenchButton> newCells = [];

    /// <summary>The chosen cells whose frame is still on its way.</summary>
    private readonly HashSet<BenchButton> awaited = [];

    /// <summary>Returns the callback that updates a cell at every refresh.</summary>
    public Action<BenchButton> Following(Func<bool> isChosen)
    {
        var wasChosen = isChosen();
        return cell =>
        {
            var isChosenNow = isChosen();
            if (isChosenNow != wasChosen) (isChosenNow ? newCells : oldCells).Add(cell);
            if (!isChosenNow) awaited.Remove(cell);
            cell.Look = isChosenNow && !awaited.Contains(cell) ? "CellChosen" : "Cell";
            wasChosen = isChosenNow;
        };
    }

    /// <summary>Starts the movements. Call it when all cells have been updated.</summary>
    public void Glide()
    {
        foreach (var (from, to) in oldCells.Zip(newCells))
            if (from.IsOnStage && to.IsOnStage) Glide(from, to);
        oldCells.Clear();
        newCells.Clear();
    }

    private void Glide(BenchButton from, BenchButton to)
    {
        var start = from.ToSurface(from.Size / 2);
        var size = from.Size;
        var scale = (to.ToSurface(to.Size).X - to.ToSurface(default).X) / to.Width;
        var frame = layer.Add(new Row(Gap.None) { Border = BenchInk.Gold, Corner = 10, Scale = scale });
        awaited.Add(to);
        to.Look = "Cell";
        var glide = frame.Begin().Change(GlideTime, t =>
        {
            frame.IsVisible = awaited.Contains(to) && to.IsOnStage;
            frame.Place = Vector2.Lerp(start, to.ToSurface(to.Size / 2), (float)t);
            frame.Size = Vector2.Lerp(size, to.Size, (float)t) - new Vector2(5);
        });
        frame.Place = start;
        frame.Size = size - new Vector2(5);
        glide.Then(() =>
        {
            frame.Remove();
            var isStillChosen = awaited.Remove(to);
            if (isStillChosen) to.Look = "CellChosen";
        });
    }
}
