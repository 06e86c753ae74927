using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>Tiles that light up for a moment. A tile that is lit again while it shines brightens from its current light.</summary>
internal sealed class MyBoardItemSquareView : Node
{
    /// <summary>The time in seconds that a tile takes to light up, and again to go dark.</summary>
    private const double FadeTime = 0.5;
    private const float MaxLight = 0.45f;

    private readonly Level level;
    private readonly BoardBrush brush;
    private readonly List<(MyBoardItemSquarePosition Pos, double Since, double StartLight)> lit = [];

    public MyBoardItemSquareView(Level level, BoardBrush brush)
    {
        this.level = level;
        this.brush = brush;
        level.Events.SquareLit += AnimateShine;
        Life.AtEnd(() => level.Events.SquareLit -= AnimateShine);
    }

    protected override void Paint(Painter painter)
    {
        for (var i = lit.Count - 1; i >= 0; i--)
        {
            var (pos, since, startLight) = lit[i];
            if (level.Clock.Now - since >= 2 * FadeTime) lit.RemoveAt(i);
            else brush.Draw(painter, "board/TileShine", pos.SquareCol, pos.SquareRow, MaxLight * (float)LightOf(since, startLight));
        }
    }

    private double LightOf(double since, double startLight)
    {
        // The first fade lights the tile up, and the second darkens it again.
        var fades = (level.Clock.Now - since) / FadeTime;
        return fades < 1 ? double.Lerp(startLight, 1, AutoEase.CubeOut(fades)) : 1 - AutoEase.CubeIn(Math.Min(1, fades - 1));
    }

    private void AnimateShine(MyBoardItemSquarePosition pos)
    {
        var index = lit.FindIndex(square => square.Pos == pos);
        var currentLight = index < 0 ? 0 : LightOf(lit[index].Since, lit[index].StartLight);
        var shine = (pos, level.Clock.Now, currentLight);
        if (index < 0) lit.Add(shine);
        else lit[index] = shine;
    }
}
