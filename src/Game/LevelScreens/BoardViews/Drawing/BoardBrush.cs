using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Art;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>Draws single items onto the board, each in the pose of the clip that it plays.</summary>
internal sealed class BoardBrush(BoardPlan plan, BoardPictures pictures, SquareGroupBlockView blocks, Clock clock)
{
    private const double SecondsUntilUtensilsSwing = 0.5;
    private const double UtensilsSwingSeconds = 0.7;

    private readonly double firstShown = clock.Now;

    public BoardPlan Plan => plan;

    public BoardPictures Pictures => pictures;

    /// <summary>Draws a picture at the size of a square.</summary>
    public void Draw(Painter painter, Picture picture, Stance stance)
    {
        var point = plan.PointOf(stance.X, stance.Y);
        painter.Draw(
            picture, point.X, point.Y, plan.Square, plan.Square,
            stance.ScaleX, stance.ScaleY, stance.Turn, stance.Opacity, Colour.White.Fade(stance.Light));
    }

    public void Draw(Painter painter, string picture, double x, double y, float opacity = 1) =>
        Draw(painter, pictures[picture], Stance.At(x, y) with { Opacity = opacity });

    /// <summary>Draws the border of an area of squares. Each piece lies where four squares meet.</summary>
    /// <param name="prefix">The common beginning of the pictures' names.</param>
    public void DrawBorder(Painter painter, string prefix, MyBoardManager board, Func<MyBoardItemSquarePosition, bool> isInArea)
    {
        for (var row = -1; row < board.Height; row++)
        {
            for (var column = -1; column < board.Width; column++)
            {
                if (MyCandySquareBorderView.At(new(column, row), isInArea) is not { } piece || piece.IsInside) continue;
                var point = plan.PointOf(column + 0.5, row + 0.5);
                painter.Draw(pictures[prefix, piece.Piece], point.X, point.Y, plan.Square, plan.Square, turn: piece.Turn);
            }
        }
    }

    /// <param name="picture">If null, only the clip's own pictures are drawn.</param>
    public void Draw(Painter painter, BoardItem item, Picture? picture, Stance stance)
    {
        var whole = stance.With(item);
        if (item is Effect effect && effect.Direction != 0) whole = whole.Facing((float)effect.Direction);

        var playing = item.Playing;
        var clipPicture = playing?.Clip.PoseOf(Clip.Whole, playing.Elapsed).Picture;
        if (clipPicture is not null) picture = pictures.Find(clipPicture);
        if (picture is not null) Draw(painter, picture, whole.Turned(TurnOf(item)));

        if (playing is not { IsRunning: true }) return;
        for (var i = 0; i < playing.Clip.Extras.Count; i++)
        {
            var part = playing.Clip.Extras[i];
            var shown = playing.Clip.PoseOf(part, playing.Elapsed).Picture ?? part;
            if (pictures.Find(shown) is { } extra) Draw(painter, extra, whole.With(item, part));
        }
    }

    /// <param name="stance">Blocks and the pieces hidden in ice don't need it, because they know their own place.</param>
    public void Draw(Painter painter, BoardItem item, Stance stance = default)
    {
        switch (item)
        {
            case SquareGroupBlockModel block:
                blocks.Draw(painter, block);
                break;
            case ChocoKulfiItem piece:
                blocks.Draw(painter, piece);
                break;
            case DropCandyItemModel drop:
                Draw(painter, drop, pictures.Of(drop.Type), stance);
                break;
            case BoardCandyObstacleItemModel obstacle:
                if (obstacle.Type == ObstacleItemType.ItemBlockPlaceholderEnum) break;
                Draw(painter, obstacle, pictures.Of(obstacle.Type), stance);
                if (obstacle.Kind.Hands is { } hands)
                    Draw(painter, pictures[hands], stance.With(obstacle).Turned(UtensilRotation(obstacle)));
                break;
            default:
                Draw(painter, item, pictures.Find(item.Name), stance);
                break;
        }
    }

    /// <summary>Soon after the board appears, the fork and spoon of a clock swing to the position that the level gives them.</summary>
    private float UtensilRotation(BoardCandyObstacleItemModel obstacle)
    {
        var progress = Math.Clamp((clock.Now - firstShown - SecondsUntilUtensilsSwing) / UtensilsSwingSeconds, 0, 1);
        return -90 * (obstacle.RotationValue % 4) * (float)AutoEase.BounceOut(progress);
    }

    /// <summary>The vertical rocket is the picture of the horizontal one, turned.</summary>
    private static float TurnOf(BoardItem item) => item switch
    {
        DropCandyItemModel { Type: DropItemType.RocketVertical } => 90,
        Effect { Look: DropItemType.RocketVertical, Name: nameof(DropItemType.RocketVertical) } => 90,
        _ => 0,
    };
}
