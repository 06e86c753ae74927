using System.Numerics;
using Dornapel.Game.Blocks;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Art;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>
/// Draws blocks from their parts. A clip can move a part, which it names by its picture. While it does, the part is drawn even if it
/// belongs to another state of the block.
/// </summary>
internal sealed class SquareGroupBlockView(Level level, BoardPlan plan, BoardPictures pictures, BlockLayout layout)
{
    private const float UnitsPerSquare = 128;

    /// <summary>The speed at which a creature bites while it eats.</summary>
    private const double BitesPerSecond = 5;

    /// <summary>The delay after a hit before a bar shrinks, in seconds.</summary>
    private const double BarAnimationStartDelay = 0.1;
    private const double BarTweenDuration = 0.2;

    private const float BladeDegreesPerSecond = 720;

    // The goal's picture on a collector's plate: its size, and its height above the plate's middle.
    private const float GoalSizeOnPlate = 96;
    private const float GoalLiftOnPlate = 16;

    private static readonly string[] CollectorPieces = Array.ConvertAll(
        [
            "CornerTopLeft", "SideTop", "CornerTopRight",
            "SideLeft", "Inside", "SideRight",
            "CornerBottomLeft", "SideBottom", "CornerBottomRight",
        ],
        piece => $"{SquareGroupBlockType.CandyCollectorBlock}.{piece}");

    private readonly Dictionary<SquareGroupBlockModel, BlockLayout.Block?> found = [];
    private readonly Dictionary<(string Pattern, int ColourOrDurability), string> names = [];

    public void Draw(Painter painter, SquareGroupBlockModel block)
    {
        var (clip, time) = ClipOf(block);
        var whole = Stance.At(block.Middle.X, block.Middle.Y).With(clip.PoseOf(Clip.Whole, time));
        switch (block)
        {
            case LineBlockModel line:
                DrawLine(painter, line, clip, time);
                break;
            case PillerBalloonBlockModel pillar:
                DrawPillar(painter, pillar);
                break;
            case CandyCollectorBlockModel collector:
                DrawCollector(painter, collector, whole);
                break;
            default:
                DrawLayers(painter, block, whole, clip, time);
                break;
        }
    }

    /// <summary>
    /// Returns the scale of a collector's plate, and its height above the collector's middle. In a single row, the plate is smaller and
    /// higher, to leave room for the number below it.
    /// </summary>
    public static (float Scale, float Lift) PlateOf(CandyCollectorBlockModel collector) => collector.Heigth == 1 ? (0.72f, 0.1f) : (1, 0);

    /// <summary>Draws a piece whose picture is as large as the squares it covers.</summary>
    public void Draw(Painter painter, ChocoKulfiItem piece)
    {
        var first = piece.TemplatePositions[0];
        var last = piece.TemplatePositions[^1];
        var middle = Stance.At((first.SquareCol + last.SquareCol) / 2.0, (first.SquareRow + last.SquareRow) / 2.0);
        DrawPart(painter, pictures.Find(piece.Name), middle.With(piece), Pose.Rest);
    }

    /// <summary>
    /// Returns the place of the part that a block has just lost, in squares. It is the block's middle if the part has no place of its own.
    /// </summary>
    /// <param name="partsLeft">The number of parts after the loss.</param>
    public (double X, double Y) PlaceOfLost(SquareGroupBlockModel block, int partsLeft)
    {
        var parts = FindOnce(block);
        if (parts?.Layers.FirstOrDefault(layer => layer.Take is "last" or "first") is not { } layer) return block.Middle;
        var partsBefore = partsLeft + 1;
        // Each hit removes either the "last" or the "first" of the parts that are left.
        var index = layer.Take == "last" ? partsLeft : ShownAtStart(layer, block) - partsBefore;
        if (index < 0 || index >= layer.At.Length || pictures.Find(layer.Draw) is not { } picture) return block.Middle;
        var turn = layer.At[index].ElementAtOrDefault(2);
        var middle = MiddleOf(parts, layer, index, picture, turn) / UnitsPerSquare;
        return (block.Middle.X + middle.X, block.Middle.Y - middle.Y);
    }

    // A block that plays no other clip plays its idle clip, each block at its own time.
    private (Clip Clip, double Time) ClipOf(SquareGroupBlockModel block)
    {
        if (block.Playing is { IsRunning: true } playing) return (playing.Clip, playing.Elapsed);
        var idle = level.Clips.Get(block.Name, State.Idle);
        return (idle, level.Clock.Now + block.Guid % 7);
    }

    private void DrawLayers(Painter painter, SquareGroupBlockModel block, Stance whole, Clip clip, double time)
    {
        var parts = FindOnce(block);
        foreach (var layer in parts?.Layers ?? [])
        {
            var isMoved = clip.Extras.Contains(layer.Draw);
            var isOfOtherState = layer.States is not null && !layer.States.Contains(block.Look);
            if (!isMoved && isOfOtherState) continue;
            var pose = isMoved ? clip.PoseOf(layer.Draw, time) : Pose.Rest;
            for (var index = 0; index < layer.At.Length; index++)
            {
                if (!IsThere(layer, block, index)) continue;
                var name = layer.Take == "color" ? PictureName(layer.Draw, (int)((JamCupsBlockModel)block).DropTypes[index]) : layer.Draw;
                if (pictures.Find(name) is not { } picture) continue;

                var at = layer.At[index];
                var turn = (at.Length > 2 ? at[2] : 0) + layer.Turn.GetValueOrDefault(block.Look);
                var middle = MiddleOf(parts!, layer, index, picture, turn);

                // A bar gets shorter with each part that the block loses. Its left end stays in place.
                var shownParts = block.PartsLeft + StillShown(clip, time);
                var stretch = layer.Take == "width" ? (float)shownParts / Math.Max(1, block.PartsAtStart) : 1;
                middle.X -= picture.Width * (1 - stretch) / 2;

                DrawPart(painter, picture, whole, pose with
                {
                    X = pose.X + middle.X / UnitsPerSquare,
                    Y = pose.Y - middle.Y / UnitsPerSquare,
                    Turn = pose.Turn - turn,
                    ScaleX = pose.ScaleX * (layer.Mirror ? -stretch : stretch),
                });
            }
        }
    }

    /// <summary>Returns the share of the last lost part that a shrinking bar still shows, from 1 down to 0.</summary>
    private static double StillShown(Clip clip, double time) => clip.Name.EndsWith($"/{State.Break}", StringComparison.Ordinal)
        ? 1 - Math.Clamp((time - BarAnimationStartDelay) / BarTweenDuration, 0, 1)
        : 0;

    /// <summary>Returns the offset from the middle of the block to the middle of a part, in the picture's units.</summary>
    private static Vector2 MiddleOf(BlockLayout.Block parts, BlockLayout.Layer layer, int index, Picture picture, float turn)
    {
        var at = layer.At[index];
        var pivot = new Vector2(layer.Pivot[0], layer.Pivot[1]);
        var fromPivot = Vector2.Transform(
            new Vector2(picture.Width, picture.Height) / 2 - pivot, Matrix3x2.CreateRotation(turn * MathF.PI / 180));
        return new Vector2(at[0], at[1]) + pivot + fromPivot - new Vector2(parts.Size[0], parts.Size[1]) / 2;
    }

    private BlockLayout.Block? FindOnce(SquareGroupBlockModel block)
    {
        if (found.TryGetValue(block, out var parts)) return parts;
        parts = Find(block);
        found.Add(block, parts);
        return parts;
    }

    private BlockLayout.Block? Find(SquareGroupBlockModel block)
    {
        var isStanding = block.TemplatePositions[^1].SquareCol == block.MainPosition.SquareCol;
        if (isStanding && layout.Layers.TryGetValue($"{block.Name}.Vertical", out var standing)) return standing;
        return layout.Layers.GetValueOrDefault(block.Name);
    }

    /// <summary>Returns the name of a picture that exists once for each colour or durability. Each name is built only once.</summary>
    private string PictureName(string pattern, int colourOrDurability)
    {
        if (names.TryGetValue((pattern, colourOrDurability), out var name)) return name;
        name = pattern.Replace("{color}", $"{(DropItemType)colourOrDurability}").Replace("{durability}", $"{colourOrDurability}");
        names.Add((pattern, colourOrDurability), name);
        return name;
    }

    // With "last", each hit removes the last part that is left. With "first", each hit removes the first part that is left.
    private static bool IsThere(BlockLayout.Layer layer, SquareGroupBlockModel block, int index) => layer.Take switch
    {
        "last" => index < block.PartsLeft,
        "first" => index >= ShownAtStart(layer, block) - block.PartsLeft && index < ShownAtStart(layer, block),
        "color" => block is JamCupsBlockModel cups && index < cups.DropTypes.Count && cups.DropTypes[index] != DropItemType.None,
        _ => true,
    };

    private static int ShownAtStart(BlockLayout.Layer layer, SquareGroupBlockModel block) => Math.Min(block.PartsAtStart, layer.At.Length);

    /// <summary>Draws a line that slides into its head. The line is cut off at the head, so that nothing shows on the other side.</summary>
    private void DrawLine(Painter painter, LineBlockModel line, Clip clip, double time)
    {
        if (!layout.Lines.TryGetValue(line.Name, out var parts)) return;
        var head = Stance.At(line.MainPosition.SquareCol, line.MainPosition.SquareRow);
        // While the line slides, its end is between two squares.
        var length = line.Length;
        var isSliding = length % 1 > 0.01;
        if (length > 1)
        {
            DrawAlong(painter, parts.Neck, line.MainPosition, line.Direction, distance: 0.25);
            CutAtHead(painter, line.MainPosition, line.Direction);
            for (var place = length - 2; place > 0; place--) DrawAlong(painter, parts.Body, line.MainPosition, line.Direction, place);
            DrawAlong(painter, parts.End, line.MainPosition, line.Direction, length - 1);
            painter.EndClip();
        }

        var isIdle = clip.Length == 0;
        var isBiting = parts.Bite is not null && !isIdle && isSliding && time * BitesPerSecond % 1 < 0.5;
        var whole = head.With(clip.PoseOf(Clip.Whole, time));
        DrawPart(painter, pictures.Find(isBiting ? parts.Bite! : parts.Head[0]), whole, Pose.Rest);

        if (parts.Head.Length < 2 || pictures.Find(parts.Head[1]) is not { } blade) return;
        var spin = line.Playing is { IsRunning: true } ? (float)(time * -BladeDegreesPerSecond) : 0;
        var bladeMiddle = new Vector2(parts.BladeAt[0] + blade.Width / 2, parts.BladeAt[1] + blade.Height / 2);
        var offset = bladeMiddle / UnitsPerSquare - new Vector2(0.5f);
        DrawPart(painter, blade, whole, Pose.Rest with { X = offset.X, Y = -offset.Y, Turn = spin });
    }

    private void DrawPillar(Painter painter, PillerBalloonBlockModel pillar)
    {
        if (!layout.Lines.TryGetValue(pillar.Name, out var parts)) return;
        for (var place = 0; place < pillar.Balloons.Count; place++)
        {
            var name = place == pillar.Balloons.Count - 1 ? parts.End : parts.Body;
            DrawAlong(painter, PictureName(name, pillar.Balloons[place]), pillar.MainPosition, pillar.Direction, place);
        }
    }

    /// <summary>Draws a part of a line. The pictures show a line that goes up from its head.</summary>
    private void DrawAlong(Painter painter, string? name, MyBoardItemSquarePosition from, BlockDirection direction, double distance)
    {
        if (name is null) return;
        var step = BlockSquares.StepOf(direction);
        var stance = Stance.At(from.SquareCol + step.SquareCol * distance, from.SquareRow + step.SquareRow * distance);
        DrawPart(painter, pictures.Find(name), direction switch
        {
            BlockDirection.Down => stance with { ScaleY = -1 },
            BlockDirection.Right => stance with { Turn = -90 },
            BlockDirection.Left => stance with { Turn = 90, ScaleX = -1 },
            _ => stance,
        }, Pose.Rest);
    }

    /// <summary>Limits all drawing until <c>EndClip</c> to the line's side of the head.</summary>
    private void CutAtHead(Painter painter, MyBoardItemSquarePosition head, BlockDirection direction)
    {
        var reach = LevelCheck.MaxBoardSize;
        var half = 0.5;
        var (left, right) = direction switch
        {
            BlockDirection.Left => (head.SquareCol - reach, head.SquareCol - half),
            BlockDirection.Right => (head.SquareCol + half, head.SquareCol + reach),
            _ => (head.SquareCol - half, head.SquareCol + half),
        };
        var (bottom, top) = direction switch
        {
            BlockDirection.Down => (head.SquareRow - reach, head.SquareRow - half),
            BlockDirection.Up => (head.SquareRow + half, head.SquareRow + reach),
            _ => (head.SquareRow - half, head.SquareRow + half),
        };
        var corner = plan.PointOf(left, top);
        painter.BeginClip(corner.X, corner.Y, (float)(right - left) * plan.Square, (float)(top - bottom) * plan.Square);
    }

    private void DrawCollector(Painter painter, CandyCollectorBlockModel collector, Stance whole)
    {
        var right = collector.Width;
        var bottom = collector.Heigth;
        // Pieces meet in the middle of squares, so each row and column has one more piece than squares. The outer pieces are half as wide.
        for (var column = 0; column <= right; column++)
        {
            for (var row = 0; row <= bottom; row++)
            {
                var piece = CollectorPieces[3 * PartOf(row, bottom) + PartOf(column, right)];
                DrawPart(painter, pictures.Find(piece), whole, Pose.Rest with { X = OffsetOf(column, right), Y = -OffsetOf(row, bottom) });
            }
        }

        var (size, lift) = PlateOf(collector);
        var plate = (whole with { Y = whole.Y + lift }).Grown(size);
        DrawPart(painter, pictures.Find("CandyCollectorBlock.Plate"), plate, Pose.Rest);
        var goal = pictures[Match3TargetItemsImages.Of(collector.TargetType)];
        var scale = GoalSizeOnPlate / Math.Max(goal.Width, goal.Height);
        DrawPart(painter, goal, plate, Pose.Rest with { Y = GoalLiftOnPlate / UnitsPerSquare, ScaleX = scale, ScaleY = scale });

        static int PartOf(int line, int last) => line == 0 ? 0
            : line == last ? 2
            : 1;

        static double OffsetOf(int line, int last)
        {
            var middle = line == 0 ? 0.25
                : line == last ? last - 0.25
                : line;
            return middle - last / 2.0;
        }
    }

    /// <param name="pose">The pose of the part, from the middle of the block.</param>
    private void DrawPart(Painter painter, Picture? picture, Stance whole, Pose pose)
    {
        if (picture is null) return;
        var (sin, cos) = Math.SinCos(whole.Turn * Math.PI / 180);
        var x = pose.X * whole.ScaleX;
        var y = pose.Y * whole.ScaleY;
        var point = plan.PointOf(whole.X + x * cos - y * sin, whole.Y + x * sin + y * cos);
        painter.Draw(picture, point.X, point.Y, picture.Width / UnitsPerSquare * plan.Square, picture.Height / UnitsPerSquare * plan.Square,
            whole.ScaleX * (float)pose.ScaleX, whole.ScaleY * (float)pose.ScaleY, whole.Turn + (float)pose.Turn,
            whole.Opacity * (float)pose.Opacity, Colour.White.Fade(Math.Max(whole.Light, (float)pose.Light)));
    }
}
