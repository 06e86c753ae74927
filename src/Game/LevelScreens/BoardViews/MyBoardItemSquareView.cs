using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>Tiles that light up for a moment. Lit again while it shines, a tile begins anew.</summary>
internal sealed class MyBoardItemSquareView : Node
{
    private const double Half = 0.5;
    private const float Brightest = 0.45f;

    private readonly Level level;
    private readonly BoardBrush brush;
    private readonly List<(MyBoardItemSquarePosition Pos, double Since)> lit = [];

    public MyBoardItemSquareView(Level level, BoardBrush brush)
    {
        (this.level, this.brush) = (level, brush);
        level.Events.SquareLit += AnimateShine;
        Life.AtEnd(() => level.Events.SquareLit -= AnimateShine);
    }

    protected override void Paint(Painter painter)
    {
        for (var i = lit.Count - 1; i >= 0; i--)
        {
            var (pos, since) = lit[i];
            var age = (level.Clock.Now - since) / Half;
            if (age >= 2) lit.RemoveAt(i);
            else brush.Draw(painter, "board/TileShine", pos.SquareCol, pos.SquareRow,
                Brightest * (float)(age < 1 ? AutoEase.CubeOut(age) : 1 - AutoEase.CubeIn(age - 1)));
        }
    }

    private void AnimateShine(MyBoardItemSquarePosition pos)
    {
        lit.RemoveAll(square => square.Pos == pos);
        lit.Add((pos, level.Clock.Now));
    }
}
