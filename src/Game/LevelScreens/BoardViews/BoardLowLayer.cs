using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The ice on the ground, and the pieces hidden in it.</summary>
internal sealed class BoardLowLayer(Level level, BoardBrush brush) : Node
{
    private const float IceOpacityOverPieces = 0.35f;

    protected override void Paint(Painter painter)
    {
        if (level.HiddenPieces is not { } hidden) return;

        // Thin ice is drawn below the pieces, and only faintly above them, so that it doesn't hide their colours.
        DrawIce(ice => ice.Kind.Durability == 1);
        foreach (var piece in hidden.ChocoKulfis)
            if (!hidden.IsHidden(piece)) brush.Draw(painter, piece);
        DrawIce(ice => ice.Kind.Durability == 1, IceOpacityOverPieces, onlyOverPieces: true);
        DrawIce(ice => ice.Kind.Durability > 1);

        void DrawIce(Predicate<BoardCandyObstacleItemModel> isMeant, float opacity = 1, bool onlyOverPieces = false)
        {
            foreach (var square in level.Board.GetAllSquares)
            {
                if (hidden.GetIceObstacle(square.Pos) is not { } ice || !isMeant(ice)) continue;
                if (onlyOverPieces && !hidden.ContainsChocoKulfi(square.Pos)) continue;
                brush.Draw(painter, ice, Stance.At(square.Pos.SquareCol, square.Pos.SquareRow) with { Opacity = opacity });
            }
        }
    }
}
