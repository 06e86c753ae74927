using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Art;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>Collected pieces that fly to their goals in a curve, above everything else, with a tail of light.</summary>
internal sealed class GoalFlights(Level level, BoardView board, Match3TargetItemsView goals, Gallery art, CandyLevelData data) : Node
{
    /// <summary>The part of the flight's clip that tells how far the piece has come.</summary>
    private const string Way = "way";

    /// <summary>A sweet bursts first, and a small one grows out of the crumbs during this share of the flight.</summary>
    private const float EmergingShare = 0.14f;
    private const float SmallScale = 0.5f;

    /// <summary>The number of lights in the tail, and the share of the flight between two of them.</summary>
    private const int TailLength = 6;
    private const float TailSpacing = 0.022f;

    private const float ShadowOpacity = 0.35f;
    private static readonly Vector2 ShadowOffset = new(18, 52);
    private static readonly Colour Shade = Colour.Of("#2a0a30");

    /// <summary>The flight starts upwards and a little aside, away from the squares that refill, and never leaves the screen.</summary>
    private static readonly DropCandyItemTweenSplineCompo Spline = new()
    {
        StartHandleAngle = 52,
        MinMultiplier = 2,
        MaxMultiplier = 3,
        EndHandleAngle = 160,
        EndHandleMultiplier = 2,
    };

    /// <summary>The colours laid over the tails of sweets. Other tails stay white.</summary>
    private static readonly Dictionary<Match3TargetItemEnum, Colour> m_dropParticleColors = new()
    {
        [Match3TargetItemEnum.BlueColor] = Colour.Of("#3fb0ffb0"),
        [Match3TargetItemEnum.GreenColor] = Colour.Of("#5fe03ab0"),
        [Match3TargetItemEnum.YellowColor] = Colour.Of("#ffe03ab0"),
        [Match3TargetItemEnum.PurpleColor] = Colour.Of("#c85cffb0"),
        [Match3TargetItemEnum.OrangeColor] = Colour.Of("#ff9a2fb0"),
        [Match3TargetItemEnum.RedColor] = Colour.Of("#ff4a5cb0"),
    };

    private readonly Dictionary<(Match3TargetItemEnum Goal, DropItemType Look), Picture> pictures = [];

    protected override void Paint(Painter painter)
    {
        foreach (var effect in level.Effects)
            if (effect is GoalFlight { Playing: { } playing } flight) Draw(painter, flight, playing);
    }

    private void Draw(Painter painter, GoalFlight flight, Playing playing)
    {
        var start = board.SurfaceOf(flight);
        var (end, endSize) = LandingOf(flight);
        var isFromTopRow = flight.Place.Y >= level.Board.ActiveArea.EndPosition.SquareRow;
        var share = (float)playing.Clip.PoseOf(Way, playing.Elapsed).X;
        var place = PointAt(share);

        var tailTint = m_dropParticleColors.GetValueOrDefault(flight.Goal);
        for (var i = 1; i <= TailLength && share > i * TailSpacing; i++)
        {
            var behind = PointAt(share - i * TailSpacing);
            var strength = 1 - i / (TailLength + 1f);
            painter.Draw(
                art["effects/Sparkle"], behind.X, behind.Y, 56, 56, stretchX: strength, stretchY: strength, turn: i * 25,
                opacity: strength, tint: tailTint, isMoving: true);
        }

        var hasBurst = flight.Look != DropItemType.None && DropKinds.Get(flight.Look).IsCandyMatchable;
        var stance = Stance.At(0, 0).With(flight);
        if (hasBurst) stance = stance.Grown(Math.Min(1, share / EmergingShare));
        var startSize = board.Plan.Square * (hasBurst ? SmallScale : 1);
        var size = float.Lerp(startSize, endSize, share);
        stance = stance.Grown(size / board.Plan.Square);

        // One size for the whole flight, because a picture is drawn anew for each size.
        var picture = PictureOf(flight);
        var width = board.Plan.Square * picture.Width / Math.Max(picture.Width, picture.Height);

        // The higher the piece flies, the further away its shadow is.
        var altitude = MathF.Sin(share * MathF.PI);
        var shadow = place + ShadowOffset * altitude;
        painter.Draw(
            picture, shadow.X, shadow.Y, width, width * picture.Height / picture.Width,
            stance.ScaleX, stance.ScaleY, stance.Turn, stance.Opacity * ShadowOpacity * MathF.Sqrt(Math.Max(0, altitude)), Shade,
            isMoving: true);
        painter.Draw(
            picture, place.X, place.Y, width, width * picture.Height / picture.Width,
            stance.ScaleX, stance.ScaleY, stance.Turn, stance.Opacity, isMoving: true);

        Vector2 PointAt(float part) => Spline.At(start, end, board.Plan.Square, isFromTopRow, part);
    }

    private Picture PictureOf(GoalFlight flight)
    {
        var goal = flight.Goal;
        var look = flight.Look;
        if (pictures.TryGetValue((goal, look), out var picture)) return picture;
        // A ladybug flies without its jar.
        var isLikeIcon = look == DropItemType.None && goal != Match3TargetItemEnum.JarRedBug;
        picture = art[isLikeIcon ? Match3TargetItemsImages.Of(goal, data) : Match3TargetItemsImages.Of(goal, look)];
        pictures.Add((goal, look), picture);
        return picture;
    }

    private (Vector2 Place, float Size) LandingOf(GoalFlight flight)
    {
        if (flight.Collector is not { } block) return goals.LandingFor(flight.Goal);
        var x = 0.0;
        var y = 0.0;
        foreach (var pos in block.TemplatePositions)
        {
            x += pos.SquareCol;
            y += pos.SquareRow;
        }
        return (board.SurfaceOf(x / block.TemplatePositions.Count, y / block.TemplatePositions.Count), board.Plan.Square);
    }
}
